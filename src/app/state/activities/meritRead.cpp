/*
 * Reads the configuration of daily quests, chests and treasures. Nothing is cached here: each call
 * looks the row up again in one of three tables, by quest id or by the index of the chest or
 * treasure.
 */
#include "app/state/activities/meritRead.h"

#include <algorithm>

#include "app/common/tables/pairsOf.h"
#include "app/state/base/configTable.h"

static const ConfigTable quests("dailyQuest"), chests("dailyChest"), treasures("dailyTreasure");

std::vector<int> meritRead::getDailyQuests() {
  std::vector<int> ids;
  // A row's key is turned into a number first, so that the sort below goes by number and puts 9
  // before 10.
  for (auto [id, row] : quests.rows()) ids.push_back(int(Value(id).num()));
  std::ranges::sort(ids);
  return ids;
}

std::optional<DailyQuestConfig> meritRead::getDailyQuestConfig(TaskId questId) {
  // An unknown id gives nothing, which lets callers skip quests that have no configuration.
  if (!quests.has(questId)) return {};
  return DailyQuestConfig(quests.row(questId));
}

int meritRead::chestCount() { return chests.rows().count(); }
double meritRead::getChestGoal(int index) { return chests.value(index, "goal").num(); }

Table meritRead::getDailyChestRewards(int index) {
  Table rewards;
  for (const auto& [id, count] : pairsOf(chests.value(index, "rewards").table()))
    rewards.push(Table{{"id", id}, {"num", count}});
  return rewards;
}

int meritRead::treasureCount() { return treasures.rows().count(); }
double meritRead::getTreasureScore(int index) { return treasures.value(index, "score").num(); }
