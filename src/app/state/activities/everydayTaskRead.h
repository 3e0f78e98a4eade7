// How the daily quests look in their list, and where they lead.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace everydayTaskRead {

int getIndexById(TaskId everydayTaskID);  // the quest's `index` for the functions below
Table getDailyRewardData(int index);      // {image, name: a text key}
// Where a quest leads: {jumpType, qtype: a gNewPLayerTaskType, bid: a building id or a list of
// them, condition: a parameter of that task's guide (`starMildByNewPlayerQuestID`), view: a
// screen}; nothing for a quest that leads nowhere.
std::optional<Table> getJumpData(int index);

}  // namespace everydayTaskRead
