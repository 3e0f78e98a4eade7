#include "app/state/shop/paidOrders.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/premiumStoreCtrl.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"

PLAYER_MODULE(paidOrders);

// What is sold each day counts for its day.
int paidOrders::bought(const Value& rid) const {
  const Value purchases = bought_.byId(rid);
  const bool isOver = rechargeRead::getCategory(rid) == "dailyspecial" &&
                      !serviceFunctions::isSameDayByServerTimeZone(purchases["time"].num());
  return isOver ? 0 : purchases["count"].integer();
}
double paidOrders::lastBought() const { return lastBought_; }

std::string_view paidOrders::check(const Value& rid) const {
  if (!rechargeRead::isPack(rid)) return gErrDef::Err_BUY_GOOD_FAILED;
  const int limit = rechargeRead::getBuyLimit(rid);
  return limit > 0 && bought(rid) >= limit ? gErrDef::Err_ATY_BUY_COUNT_LIMIT : gErrDef::Err_None;
}

// Orders outlive the run in the client's memory, so their ids never come again.
std::string paidOrders::open() {
  return md5(std::to_string(module<lordInfoCtrl>().getBaseInfo().uid()) + "/" +
             numberText(deviceTime()) + "/" + std::to_string(++orders_));
}

Table paidOrders::bring(const Value& rid, const Value& orderID) {
  bought_.setById(rid, Table{{"count", bought(rid) + 1}, {"time", serviceFunctions::systemTime()}});
  for (const PaidEffect* effect : FeatureEntry<PaidEffect>::all())
    if (effect->buyType == rechargeRead::getBuyType(rid)) return effect->bring(rid, orderID);
  Table goods = rechargeRead::getGoods(rid);
  for (const Value& chosen : rechargeGiftV3Ctrl::getSelfChooseGiftCache(rid).values())
    goods.push(chosen);
  playerGoods::gainList(goods);
  return playerGoods::records(goods);
}

Table paidOrders::redeem(const std::string& receipt, const std::string& sku, const Value& rid,
                         const Value& orderID) {
  const Key key(md5(receipt));
  if (redeemed_.has(key)) return redeemed_[key].table();
  const Value paid = rechargeRead::getSku(rid) == sku ? rid : rechargeRead::getPackOfSku(sku);
  if (receipt.empty() || paid.isNothing()) return {{"err", gErrDef::Err_ILLEGAL_PARAMS}};
  lastBought_ = serviceFunctions::systemTime();
  module<premiumStoreCtrl>().addDollars(rechargeRead::getRechargePrice(paid));
  redeemed_.set(key, Table{{"rid", paid}, {"goods", bring(paid, orderID)}});
  return redeemed_[key].table();
}

Table paidOrders::exchange(const Value& rid, const Value& voucherId) {
  if (std::string_view error = check(rid); error != gErrDef::Err_None) return {{"err", error}};
  const bool hasVoucher = voucherId.num() != 0;
  if (hasVoucher && playerGoods::count(voucherId) < 1)
    return {{"err", gErrDef::Err_ITEM_NOT_REACH}};
  const double saved = hasVoucher ? backpackltCtrl::getResult(voucherId)[2].num() : 0;
  const double price = std::max(0.0, rechargeGiftV3Ctrl::getSparPrice(rid) - saved);
  if (!playerGoods::pay(gIDDef::SPAR, price)) return {{"err", gErrDef::Err_SPAR_NOT_REACH}};
  if (hasVoucher) playerGoods::pay(voucherId, 1);
  return {{"rid", rid}, {"goods", bring(rid)}};
}
