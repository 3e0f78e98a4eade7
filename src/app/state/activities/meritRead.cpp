#include "app/state/activities/meritRead.h"

#include <algorithm>

#include "app/state/base/configTable.h"

static const ConfigTable quests("dailyQuest"), chests("dailyChest"), treasures("dailyTreasure");

std::vector<int> meritRead::getDailyQuests() {
  std::vector<int> ids;
  for (auto [id, row] : quests.rows()) ids.push_back(int(Value(id).num()));
  std::ranges::sort(ids);
  return ids;
}

std::optional<DailyQuestConfig> meritRead::getDailyQuestConfig(TaskId questId) {
  if (!quests.has(questId)) return {};
  return DailyQuestConfig(quests.row(questId));
}

int meritRead::chestCount() { return chests.rows().count(); }
double meritRead::getChestGoal(int index) { return chests.value(index, "goal").num(); }

Table meritRead::getDailyChestRewards(int index) {
  const Table flat = chests.value(index, "rewards").table();
  Table rewards;
  for (int i = 1; i < flat.size(); i += 2)
    rewards.push(Table{{"id", flat[i]}, {"num", flat[i + 1]}});
  return rewards;
}

int meritRead::treasureCount() { return treasures.rows().count(); }
double meritRead::getTreasureScore(int index) { return treasures.value(index, "score").num(); }
