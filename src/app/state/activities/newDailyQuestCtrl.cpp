#include "app/state/activities/newDailyQuestCtrl.h"

#include <algorithm>

#include "app/common/device/coreHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/activities/meritRead.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "engine/system/digest.h"

PLAYER_MODULE(newDailyQuestCtrl);
MODULE_OPERATION(newDailyQuestCtrl, getDailyPoint);

namespace {

const ConfigTable treasures("dailyTreasure");
const FeatureEntry<DeedListener> deeds({[](PlayerDeed deed, double amount) {
  module<newDailyQuestCtrl>().count(int(deed), amount);
}});

}  // namespace

newDailyQuestCtrl::newDailyQuestCtrl() : today_(realm("dailyQuests")) {
  for (int i = 1; i <= meritRead::treasureCount(); ++i)
    today_["offers"].table().setById(i, draw(i));
  VornDAddMessage(this, "MESSAGE_GLOBAL_ZERO_REFRESH", [this](const Table&) { beginDay(); });
}

void newDailyQuestCtrl::beginDay() {
  for (const char* part : {"quests", "chests", "treasures"}) today_.set(part, Table());
  for (int i = 1; i <= meritRead::treasureCount(); ++i)
    today_["offers"].table().setById(i, draw(i));
  announce("MESSAGE_UI_DAILYAWARD_REFRESH_EVENTS");
}

double newDailyQuestCtrl::getDailyPoint() const {
  double points = 0;
  for (auto [id, times] : getDailyQuestMap())
    if (auto quest = meritRead::getDailyQuestConfig(id.text()))
      points += quest->dailyPoint() * std::min(times.num(), quest->dailyTime());
  return points;
}

void newDailyQuestCtrl::count(int deed, double amount) {
  bool isCounted = false;
  for (int id : meritRead::getDailyQuests()) {
    const DailyQuestConfig quest = *meritRead::getDailyQuestConfig(id);
    const Value done = getDailyQuestMap().byId(id);
    if (quest.deed() != deed || done.num() >= quest.dailyTime()) continue;
    getDailyQuestMap().set(std::to_string(id), std::min(done.num() + amount, quest.dailyTime()));
    isCounted = true;
  }
  if (isCounted) announce("MESSAGE_UI_DAILYAWARD_REFRESH_EVENTS");
}

// ---- chests

bool newDailyQuestCtrl::isDaiylChestClaimed(int index) const {
  return today_["chests"].table().byId(index).isTrue();
}

int newDailyQuestCtrl::getFullChestCount() const {
  const double points = getDailyPoint();
  int count = 0;
  for (int i = 1; i <= meritRead::chestCount(); ++i)
    count += points >= meritRead::getChestGoal(i) && !isDaiylChestClaimed(i);
  return count;
}

Request newDailyQuestCtrl::requestDailyReward(int index) {
  return putOff("newDailyQuestCtrl.requestDailyReward", std::tie(index), [this](int index) {
    if (index < 1 || index > meritRead::chestCount()) return refuse(gErrDef::Err_ILLEGAL_PARAMS);
    if (isDaiylChestClaimed(index)) return refuse(gErrDef::Err_HAVE_GETRWD);
    if (getDailyPoint() < meritRead::getChestGoal(index))
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    const Table rewards = meritRead::getDailyChestRewards(index);
    for (const Value& reward : rewards.values())
      playerGoods::gain(reward["id"], reward["num"].num());
    today_["chests"].table().setById(index, true);
    answer("MESSAGE_MERIT_DAILY_CHEST_CLAIMED", {{"index", index}, {"rewards", rewards}});
  });
}

// ---- treasures

TreasureOffer newDailyQuestCtrl::draw(int index) const {
  const Table offers = treasures.value(index, "offers").table();
  return TreasureOffer(offers[int(Random::whole(1, offers.size()))].table().copy());
}

bool newDailyQuestCtrl::isTreasureClaimed(int index) const {
  return today_["treasures"].table().byId(index).isTrue();
}

TreasureOffer newDailyQuestCtrl::getTreasureInfo(int index) const {
  return TreasureOffer(today_["offers"].table().byId(index).table().copy());
}

Request newDailyQuestCtrl::requestRefreshTreasure(int index) {
  return putOff("newDailyQuestCtrl.requestRefreshTreasure", std::tie(index), [this](int index) {
    const TreasureOffer offer = getTreasureInfo(index);
    if (offer.table.isEmpty() || isTreasureClaimed(index))
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    const bool isFree = offer.free() > 0;
    if (!isFree && !playerGoods::pay(gIDDef::GOLD, offer.cost()))
      return refuse(gErrDef::Err_GOLD_NOT_REACH);
    TreasureOffer next = draw(index);
    next.free(isFree ? offer.free() - 1 : 0);
    today_["offers"].table().setById(index, next);
    answer("MESSAGE_MERIT_TREASURE_REFRESH", {}, index);
  });
}

Request newDailyQuestCtrl::requestBuyTreasure(int index) {
  return putOff("newDailyQuestCtrl.requestBuyTreasure", std::tie(index), [this](int index) {
    auto end = [this, index](std::string_view err) {
      if (err != gErrDef::Err_None) coreHooks().showRefusal(err);
      answer("MESSAGE_MERIT_TREASURE_PURCHASED", {{"err", err}}, index);
    };
    const TreasureOffer offer = getTreasureInfo(index);
    if (offer.table.isEmpty() || isTreasureClaimed(index) ||
        getDailyPoint() < meritRead::getTreasureScore(index))
      return end(gErrDef::Err_CONDITION_NOT_REACH);
    if (!playerGoods::pay(gIDDef::GOLD, offer.offPrice())) return end(gErrDef::Err_GOLD_NOT_REACH);
    playerGoods::gain(offer.item(), offer.num());
    today_["treasures"].table().setById(index, true);
    end(gErrDef::Err_None);
  });
}
