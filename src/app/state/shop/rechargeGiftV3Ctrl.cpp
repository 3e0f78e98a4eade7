/*
 * Joins the configuration from rechargeRead with the player's purchases from paidOrders to
 * describe gifts. It also keeps two things in memory: the contents chosen for gifts, and the time
 * at which the store began to open.
 */
#include "app/state/shop/rechargeGiftV3Ctrl.h"

#include <algorithm>

#include "app/constdef/player/rechargeDef.h"
#include "app/state/base/playerReset.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/base/log.h"
#include "engine/system/clock.h"

namespace {

// Set by startRecordFuncCall and read by endRecordFuncCall, so the calls must come in that order.
double openingSince = 0;

Table& choices() {
  static auto* chosen = new Table;
  return *chosen;
}

// Swaps in an empty table at a player reset, so the next player doesn't inherit these choices.
const FeatureEntry<PlayerReset> forgetChoices({[] { choices() = Table(); }});

}  // namespace

bool rechargeGiftV3Ctrl::isGiftExists(PackId giftId) {
  return module<paidOrders>().check(giftId) == gErrDef::Err_None;
}

bool rechargeGiftV3Ctrl::isAnyGiftIdExists(const Table& giftIds) {
  // An empty list gives false.
  return std::ranges::any_of(giftIds.values(), isGiftExists);
}
bool rechargeGiftV3Ctrl::isAnyGiftIdExistsAll(const Table& giftIds) {
  return isAnyGiftIdExists(giftIds);
}

Table rechargeGiftV3Ctrl::getGiftDataById(PackId giftId) {
  if (!rechargeRead::isPack(giftId)) return {};
  Table gift{{"ID", giftId.num()}, {"payType", rechargeRead::getPayType(giftId)}};
  // With a limit of 3 and one purchase, already_buy is 1 and buy_limit 3. With a limit of 0, both
  // keys are left out.
  if (int limit = rechargeRead::getBuyLimit(giftId); limit > 0) {
    gift.set("already_buy", module<paidOrders>().bought(giftId));
    gift.set("buy_limit", limit);
  }
  return gift;
}

bool rechargeGiftV3Ctrl::isLadderGift(PackId giftId) {
  return getGiftDataById(giftId)["payType"] == gRechargeActivityBuyType::LADDER;
}
bool rechargeGiftV3Ctrl::isLuckyGift(PackId rid) {
  return rechargeRead::getPageViewData(rid)["activeModelType"] ==
         gRechargeActiveModelType::LUCKYGIFT;
}
bool rechargeGiftV3Ctrl::isSparGift(PackId rid) { return rechargeRead::isSparGift(rid); }
double rechargeGiftV3Ctrl::getSparPrice(PackId rid) { return rechargeRead::getSparPrice(rid); }
Value rechargeGiftV3Ctrl::getGiftPrice(PackId rid) {
  // The check keeps an unknown pack, which gives nothing, apart from a pack whose price is 0.
  return rechargeRead::isPack(rid) ? Value(rechargeRead::getRechargePrice(rid)) : Value();
}

Table rechargeGiftV3Ctrl::getSelfChooseGiftCache(PackId rid) { return choices().byId(rid).table(); }
void rechargeGiftV3Ctrl::setSelfChooseGiftCacheWithTable(PackId rid, const Table& choice) {
  // Stores a copy, so that the caller can go on editing its own table.
  choices().setById(rid, choice.copy());
}

void rechargeGiftV3Ctrl::startRecordFuncCall() { openingSince = steadyTime(); }

void rechargeGiftV3Ctrl::endRecordFuncCall() {
  logNote("recharge view: " + numberText(steadyTime() - openingSince) + " s");
}
