// How the daily quests look in their list, and where they lead.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace everydayTaskRead {

int getIndexById(TaskId everydayTaskID);  // the `index` of the functions below
Table getDailyRewardData(int index);      // {image, name: a text key}
// {jumpType, qtype: a gNewPLayerTaskType, bid: one or several, condition, view}; nothing for a
// quest that leads nowhere.
std::optional<Table> getJumpData(int index);

}  // namespace everydayTaskRead
