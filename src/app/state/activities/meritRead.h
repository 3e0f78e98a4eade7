// What the daily quests give: points, and the chests that the points open.
#pragma once

#include <optional>
#include <vector>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct DailyQuestConfig : Record {
  RECORD(DailyQuestConfig)
  FIELD(double, dailyTime)   // how many times a day the quest earns points
  FIELD(double, dailyPoint)  // points for each time
  FIELD(int, deed)           // a PlayerDeed
};

namespace meritRead {

// The ids of the daily quests, in the order in which players see them.
std::vector<int> getDailyQuests();
std::optional<DailyQuestConfig> getDailyQuestConfig(TaskId questId);
int chestCount();
double getChestGoal(int index);         // in points
Table getDailyChestRewards(int index);  // [{id, num}]
int treasureCount();
double getTreasureScore(int index);  // in points

}  // namespace meritRead
