#include "app/state/allianceWorks/allianceGiftCtrl.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/allianceWorks/allianceGiftRead.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/playerGoods.h"
#include "engine/system/digest.h"

PLAYER_MODULE(allianceGiftCtrl);

static const FeatureEntry<AllianceChange> allianceChange({.founded = [] {
  module<allianceGiftCtrl>().clear();
}});

namespace {

constexpr int kUnclaimed = 0, kClaimed = 1;
constexpr double kHonourBoxTime = 86400;

}  // namespace

bool AllianceGift::isClaimable() const {
  return status() == kUnclaimed && limitTime() > serviceFunctions::systemTime();
}

allianceGiftCtrl::allianceGiftCtrl() {
  Table file = realm("allianceGifts");
  gifts_ = file["gifts"].table();
  base_ = file["base"].table();
  followedTo_ = serviceFunctions::systemTime();
  timer_ = Scheduler::main().every(1, [this](double) { follow(); });
}

allianceGiftCtrl::~allianceGiftCtrl() { Scheduler::main().cancel(timer_); }

// What nobody claimed in time waits no longer.
void allianceGiftCtrl::follow() {
  const double now = serviceFunctions::systemTime(), before = std::exchange(followedTo_, now);
  bool hasExpired = false;
  for (const AllianceGift& gift : gifts_)
    hasExpired |=
        gift.status() == kUnclaimed && gift.limitTime() > before && gift.limitTime() <= now;
  if (hasExpired) announce("MESSAGE_ALLIANCE_GIFT_LIST_CHANGE");
}

List<AllianceGift> allianceGiftCtrl::getItemListByType(int giftType) const {
  // A spent honour box is gone: no list shows it, from which it could be tidied away.
  bool keepsSpent = giftType != gAllianceGiftType::HONOR;
  std::vector<AllianceGift> shown;
  for (const AllianceGift& gift : gifts_)
    if (gift.type() == giftType && (keepsSpent || gift.isClaimable())) shown.push_back(gift);
  std::ranges::stable_sort(shown, [](const AllianceGift& a, const AllianceGift& b) {
    if (a.isClaimable() != b.isClaimable()) return a.isClaimable();
    return a.isClaimable() && a.limitTime() < b.limitTime();
  });
  List<AllianceGift> list;
  for (const AllianceGift& gift : shown) list.push(gift);
  return list;
}

allianceGiftCtrl::RedPoints allianceGiftCtrl::getGiftRedPointNum() const {
  RedPoints points{Table::list({0, 0, 0})};
  for (const AllianceGift& gift : gifts_) {
    if (!gift.isClaimable()) continue;
    points.byType.set(gift.type(), points.byType[gift.type()].num() + 1);
    ++points.total;
  }
  return points;
}

void allianceGiftCtrl::reqInitData() { answer("MESSAGE_ALLIANCE_GIFT_INIT"); }

Table allianceGiftCtrl::claim(AllianceGift gift) {
  AllianceGiftData data = allianceGiftRead::getGiftData(gift.dropId());
  auto [fixed, random] = backpackltCtrl::getResultGroup(data.dropGroup());
  Table goods;
  auto take = [&](const Table& content) {
    playerGoods::gain(content["itemID"], content["num"].num());
    goods.push(Table{{"id", content["itemID"]}, {"count", content["num"]}});
  };
  for (const Table::Entry& e : fixed) take(e.value.table());
  std::vector<Value> choices;
  for (const Table::Entry& e : random) choices.push_back(e.value);
  if (!choices.empty()) take(choices[Random::whole(0, choices.size() - 1)].table());
  gift.status(kClaimed);
  gift.goodsList(goods);
  gift.exp(data.exp());
  gift.point(data.point());
  addPoints(data.exp(), data.point());
  return {{"goodsList", goods.deepCopy()}, {"exp", data.exp()}, {"point", data.point()}};
}

void allianceGiftCtrl::addPoints(double exp, double point) {
  int lv = base_.lv();
  base_.exp(base_.exp() + exp);
  while (!allianceGiftRead::isMaxLv(lv) && base_.exp() >= allianceGiftRead::getExpLimitByLv(lv)) {
    base_.exp(base_.exp() - allianceGiftRead::getExpLimitByLv(lv));
    base_.lv(++lv);
  }
  base_.point(base_.point() + point);
  double full = allianceGiftRead::getHonerLimitById(lv);
  if (full <= 0 || base_.point() < full) return;
  base_.point(base_.point() - full);
  gifts_.push(Table{{"id", gifts_.size() + 100000 + serviceFunctions::systemTime()},
                    {"type", gAllianceGiftType::HONOR},
                    {"dropId", allianceGiftRead::getHonerDropIdByLv(lv)},
                    {"status", kUnclaimed},
                    {"limitTime", serviceFunctions::systemTime() + kHonourBoxTime}});
}

void allianceGiftCtrl::reqGiveReward(const Value& id) {
  for (const AllianceGift& gift : gifts_) {
    if (gift.id().num() != id.num()) continue;
    if (!gift.isClaimable()) return refuse(gErrDef::Err_HAVE_GETRWD);
    answer("MESSAGE_ALLIANCE_GIFT_GET_REWARD",
           {{"rewardList", Table::list({claim(gift)})}, {"oneKey", false}});
    announce("MESSAGE_ALLIACNE_GIFT_LIST_SINGLE_CHANGE", {{"data", gift}});
    return announce("MESSAGE_ALLIANCE_GIFT_REFRESH_BASE_INFO");
  }
  refuse(gErrDef::Err_ILLEGAL_PARAMS);
}

void allianceGiftCtrl::reqOnekeyReward() {
  Table rewards;
  for (const AllianceGift& gift : getItemListByType(gAllianceGiftType::NORMAL))
    if (gift.isClaimable()) rewards.push(claim(gift));
  answer("MESSAGE_ALLIANCE_GIFT_GET_REWARD", {{"rewardList", rewards}, {"oneKey", true}});
  announce("MESSAGE_ALLIANCE_GIFT_LIST_CHANGE");
  announce("MESSAGE_ALLIANCE_GIFT_REFRESH_BASE_INFO");
}

void allianceGiftCtrl::reqDeleteGift(int giftType) {
  for (int i = gifts_.size(); i > 0; --i)
    if (gifts_[i].type() == giftType && !gifts_[i].isClaimable()) gifts_.table.remove(i);
  answer("MESSAGE_ALLIANCE_GIFT_LIST_CHANGE");
}
