/*
 * Reads the daily quests' pictures, text keys and targets from the "dailyQuest" table, with the
 * task's id as index.
 */
#include "app/state/activities/everydayTaskRead.h"

#include "app/state/base/configTable.h"

static const ConfigTable quests("dailyQuest");

int everydayTaskRead::getIndexById(TaskId everydayTaskID) { return everydayTaskID.integer(); }

Table everydayTaskRead::getDailyRewardData(int index) {
  return {{"image", quests.value(index, "image")}, {"name", "task_name_" + std::to_string(index)}};
}

std::optional<Table> everydayTaskRead::getJumpData(int index) {
  const Value jump = quests.value(index, "jump");
  // The caller gets a copy, so changing it leaves the table as it is.
  return jump.isTable() ? std::optional(jump.table().copy()) : std::nullopt;
}
