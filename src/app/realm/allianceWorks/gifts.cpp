// Gifts for everybody in the alliance. Claimed gifts earn honour points, and enough of these points
// earn another gift.

#include <algorithm>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceGifts.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/realm/shared/packLuck.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/allianceWorks/allianceGiftRead.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/shop/rechargeRead.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/system/digest.h"

namespace {

List<AllianceGift> gifts() { return records("allianceGifts")["gifts"]; }
AllianceGiftBase base() { return records("allianceGifts")["base"]; }

void addPoints(double exp, double point) {
  AllianceGiftBase base = ::base();
  int lv = base.lv();
  base.exp(base.exp() + exp);
  while (!allianceGiftRead::isMaxLv(lv) && base.exp() >= allianceGiftRead::getExpLimitByLv(lv)) {
    base.exp(base.exp() - allianceGiftRead::getExpLimitByLv(lv));
    base.lv(++lv);
  }
  if (const auto alliance = ownAlliance()) alliance->property().giftLv(lv);
  base.point(base.point() + point);
  const double full = allianceGiftRead::getHonerLimitById(lv);
  if (full <= 0 || base.point() < full) return;
  base.point(base.point() - full);
  allianceGifts::add(gAllianceGiftType::HONOR, allianceGiftRead::getHonerDropIdByLv(lv));
}

Table claim(AllianceGift gift) {
  const AllianceGiftData data = allianceGiftRead::getGiftData(gift.dropId());
  auto [fixed, random] = backpackltCtrl::getResultGroup(data.dropGroup());
  Table goods;
  auto take = [&](const Table& content) {
    const double count = content["num"].num() * std::max(1, data.packs());
    playerGoods::gain(content["itemID"], count);
    goods.push(Table{{"id", content["itemID"]}, {"count", count}});
  };
  for (const Table::Entry& e : fixed) take(e.value.table());
  if (!random.isEmpty()) take(packLuck::draw(random));
  gift.status(AllianceGift::kClaimed);
  gift.goodsList(goods);
  gift.exp(data.exp());
  gift.point(data.point());
  addPoints(data.exp(), data.point());
  return {{"goodsList", goods.deepCopy()}, {"exp", data.exp()}, {"point", data.point()}};
}

const Rule look(allianceGiftCtrl::reqInitData, [] { return Answer("MESSAGE_ALLIANCE_GIFT_INIT"); });

const Rule claimOne(allianceGiftCtrl::reqGiveReward, [](GiftId id) -> Answer {
  for (const AllianceGift& gift : gifts()) {
    if (gift.id() != id) continue;
    if (!gift.isClaimable())
      return refusal(gift.status() == AllianceGift::kClaimed ? gErrDef::Err_HAVE_GETRWD
                                                             : kHasChanged);
    const Table given = claim(gift);
    push("MESSAGE_ALLIACNE_GIFT_LIST_SINGLE_CHANGE", {{"data", gift}});
    push("MESSAGE_ALLIANCE_GIFT_REFRESH_BASE_INFO");
    return {"MESSAGE_ALLIANCE_GIFT_GET_REWARD",
            {{"rewardList", Table::list({given})}, {"oneKey", false}}};
  }
  return refusal(gErrDef::Err_ILLEGAL_PARAMS);
});

const Rule claimAll(allianceGiftCtrl::reqOnekeyReward, []() -> Answer {
  Table rewards;
  for (const AllianceGift& gift :
       module<allianceGiftCtrl>().getItemListByType(gAllianceGiftType::NORMAL))
    if (gift.isClaimable()) rewards.push(claim(gift));
  push("MESSAGE_ALLIANCE_GIFT_LIST_CHANGE");
  push("MESSAGE_ALLIANCE_GIFT_REFRESH_BASE_INFO");
  return {"MESSAGE_ALLIANCE_GIFT_GET_REWARD", {{"rewardList", rewards}, {"oneKey", true}}};
});

const Rule tidy(allianceGiftCtrl::reqDeleteGift, [](int giftType) -> Answer {
  for (int i = gifts().size(); i > 0; --i)
    if (gifts()[i].type() == giftType && !gifts()[i].isClaimable()) gifts().table.remove(i);
  return {"MESSAGE_ALLIANCE_GIFT_LIST_CHANGE"};
});

// Tells the screens when an unclaimed gift has expired.
const FeatureEntry<Clockwork> expiry({[](double before, double now) {
  for (const AllianceGift& gift : gifts())
    if (gift.status() == AllianceGift::kUnclaimed && gift.limitTime() > before &&
        gift.limitTime() <= now)
      return push("MESSAGE_ALLIANCE_GIFT_LIST_CHANGE");
}});

// Removes gifts two days after they expired. Until then, players can still look for them.
const FeatureEntry<Clockwork> cleaning({[](double before, double now) {
  constexpr double kKept = 2 * 86400;
  if (!timesBetween(before, now, 3600)) return;
  const int count = gifts().size();
  for (int i = count; i > 0; --i)
    if (gifts()[i].limitTime() + kKept < now) gifts().table.remove(i);
  if (gifts().size() < count) push("MESSAGE_ALLIANCE_GIFT_LIST_CHANGE");
}});

// Lets random allies send gifts. Allies send them when they defeat a boss on the map or buy a
// package.
void sendFromAllies(int times, void (*send)(const Member& ally)) {
  constexpr int kMost = 10;
  for (int i = 0; i < std::min(kMost, times); ++i)
    if (const auto ally = anyAlly()) send(*ally);
}

void hunt(const Member& ally) {
  constexpr int kBosses = 4;
  const int boss = int(Random::whole(1, kBosses));
  allianceGifts::sendForBoss(ally, boss, worldMapDefine::getJinakangmoBossLv(boss));
}

void buyPackage(const Member& ally) {
  std::vector<Value> packages;
  for (const Value& rid : rechargeRead::getPacks().values())
    if (rechargeRead::getCategory(rid) == "gift" && rechargeRead::getRechargePrice(rid) > 0)
      packages.push_back(rid);
  if (packages.empty()) return;
  const auto choice = std::size_t(Random::whole(0, (long long)packages.size() - 1));
  allianceGifts::sendForPackage(ally, packages[choice]);
}

const FeatureEntry<Clockwork> fromAllies({[](double before, double now) {
  constexpr double kHuntPause = 2 * 3600, kPurchasePause = 5 * 3600;
  sendFromAllies(timesBetween(before, now, kHuntPause), &hunt);
  sendFromAllies(timesBetween(before, now, kPurchasePause), &buyPackage);
}});

// Each alliance has its own gift level. The player keeps the gifts received before.
const FeatureEntry<AllianceChange> change(
    {.founded =
         [] {
           const auto alliance = ownAlliance();
           const int lv = alliance ? alliance->property().giftLv().value_or(1) : 1;
           base().table.merge({{"lv", lv}, {"exp", 0}, {"point", 0}});
         },
     .getOwned = [] { return base().table; },
     .topic = "gifts"});

}  // namespace
