/*
 * Works out today's points, chests and treasure offers from the player's "dailyQuests" record and
 * the configuration in meritRead. Points are never stored: they are summed anew from the quest
 * counts on each call, and the chest count builds on that sum.
 */
#include "app/state/activities/newDailyQuestCtrl.h"

#include <algorithm>

#include "app/state/activities/meritRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"

PLAYER_MODULE(newDailyQuestCtrl);
MODULE_OPERATION(newDailyQuestCtrl, getDailyPoint);

static Table today(const char* part) { return records("dailyQuests")[part].table(); }

Table newDailyQuestCtrl::getDailyQuestMap() const { return today("quests"); }

// Repeats beyond dailyTime earn nothing: with dailyTime 3 and dailyPoint 10, a quest done 5 times
// gives 30. Ids without configuration are skipped.
double newDailyQuestCtrl::getDailyPoint() const {
  double points = 0;
  for (auto [id, times] : getDailyQuestMap())
    if (auto quest = meritRead::getDailyQuestConfig(id))
      points += quest->dailyPoint() * std::min(times.num(), quest->dailyTime());
  return points;
}

bool newDailyQuestCtrl::isDaiylChestClaimed(int index) const {
  return today("chests").byId(index).isTrue();
}

int newDailyQuestCtrl::getFullChestCount() const {
  // Summed once before the loop, since each call walks through all the quests.
  const double points = getDailyPoint();
  int count = 0;
  for (int i = 1; i <= meritRead::chestCount(); ++i)
    count += points >= meritRead::getChestGoal(i) && !isDaiylChestClaimed(i);
  return count;
}

bool newDailyQuestCtrl::isTreasureClaimed(int index) const {
  return today("treasures").byId(index).isTrue();
}

TreasureOffer newDailyQuestCtrl::getTreasureInfo(int index) const {
  // The offer gets its own copy, apart from the table in the record.
  return TreasureOffer(today("offers").byId(index).table().copy());
}

// ---- requests

Request newDailyQuestCtrl::requestBuyTreasure(int index) {
  return buyTreasure(index, getTreasureInfo(index).item());
}
