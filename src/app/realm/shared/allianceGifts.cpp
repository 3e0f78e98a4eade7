/*
 * Builds gift records, appends them to the stored list and pushes a message that the list has
 * changed. A purchase or a beaten boss has its own function, which drops senders without an
 * alliance, picks the type and drop id, and describes the sender before `add` numbers and stores
 * the gift. The sender's anonymity is fixed at that moment, so `signOwn` has to go back over
 * stored gifts to apply the present setting.
 */
#include "app/realm/shared/allianceGifts.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/constdef/statusDef.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/base/records.h"
#include "app/state/base/request.h"
#include "app/state/player/ownUid.h"
#include "app/state/player/settingCtrl.h"
#include "app/state/shop/rechargeRead.h"

namespace {

constexpr double kTime = 86400;
constexpr int kOfPackage = 1001, kOfLargePackage = 1002, kOfBoss = 1003;
constexpr double kLargePrice = 9.99;

// The hiding setting is the player's own, so gifts from other members always get NO.
Table originOf(const Member& sender, int source, const Table& params) {
  const bool isHidden =
      sender.minfo().uid() == ownUid() && module<settingCtrl>().isHideAllianceGiftPlayerName();
  return {{"sourceInfo", Table{{"source", source}, {"params", params}}},
          {"playerBaseInfo", Table{{"uid", sender.minfo().uid()},
                                   {"nickName", sender.uinfo().nickName()},
                                   {"isAnonymous", isHidden ? gStatus::YES : gStatus::NO}}}};
}

}  // namespace

void allianceGifts::signOwn() {
  const int isHidden =
      module<settingCtrl>().isHideAllianceGiftPlayerName() ? gStatus::YES : gStatus::NO;
  // Writing through `sender` changes the stored gift itself, so nothing is put back into the list.
  for (const AllianceGift& gift : List<AllianceGift>(records("allianceGifts")["gifts"]))
    if (AllianceGift::Sender sender = gift.playerBaseInfo(); sender.uid() == ownUid())
      sender.isAnonymous(isHidden);
  push("MESSAGE_ALLIANCE_GIFT_LIST_CHANGE");
}

void allianceGifts::add(int type, int dropId, const Table& origin) {
  List<AllianceGift> gifts = records("allianceGifts")["gifts"];
  // The counter is kept apart from the list, so the number of a removed gift is not used again.
  // The maximum covers a list that is ahead of the counter: with a counter of 4 and a gift 7, the
  // new gift becomes 8.
  double newest = records("allianceGifts")["newest"].num();
  for (const AllianceGift& gift : gifts) newest = std::max(newest, gift.id().num());
  records("allianceGifts").set("newest", ++newest);
  Table gift{{"id", newest},
             {"type", type},
             {"dropId", dropId},
             {"status", AllianceGift::kUnclaimed},
             {"limitTime", serviceFunctions::systemTime() + kTime}};
  gift.merge(origin);
  gifts.push(gift);
  push("MESSAGE_ALLIANCE_GIFT_LIST_CHANGE");
}

void allianceGifts::sendForPackage(const Member& buyer, PackId rid) {
  const double price = rechargeRead::getRechargePrice(rid);
  const int kind = rechargeRead::getBuyType(rid);
  const bool isPackage = kind != gBuyType::RECHARGE && kind != gBuyType::RED_ENVELOPES;
  if (!buyer.minfo().aid() || price <= 0 || !isPackage) return;
  // A price of exactly 9.99 already counts as large.
  const bool isLarge = price >= kLargePrice;
  add(isLarge ? gAllianceGiftType::RARE : gAllianceGiftType::NORMAL,
      isLarge ? kOfLargePackage : kOfPackage,
      originOf(buyer, gAllianceGiftSource::PACKAGE, {{"rid", rid}}));
}

void allianceGifts::sendForBoss(const Member& victor, ObjId bossType, int level) {
  if (!victor.minfo().aid()) return;
  add(gAllianceGiftType::NORMAL, kOfBoss,
      originOf(victor, gAllianceGiftSource::MAPOBJ,
               {{"mapType", 0}, {"bossType", bossType}, {"lv", level}}));
}
