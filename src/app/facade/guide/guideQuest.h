// The quest that the line over the chat names: to build on, or to hunt while no builder can begin
// anything.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace questCtrl {
// {questID}, or nothing.
std::optional<Table> getPerformingGuideQuest();
}  // namespace questCtrl

// There is one quest of each kind, and its id is the kind.
namespace questltCtrl {
int getQuestType(TaskId questID);  // a gQuestType
std::string getQuestName(TaskId questID);
void jumpToFinishedById(TaskId questID);
}  // namespace questltCtrl
