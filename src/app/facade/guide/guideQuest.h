// The quest that the main screen shows above the chat: to build or upgrade a building or, while
// none can be begun, to hunt a monster.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace questCtrl {
// Returns {questID}, or nothing.
std::optional<Table> getPerformingGuideQuest();
}  // namespace questCtrl

// There is only one quest of each kind, so the kind is also the quest's id.
namespace questltCtrl {
int getQuestType(TaskId questID);  // a gQuestType
std::string getQuestName(TaskId questID);
void jumpToFinishedById(TaskId questID);
}  // namespace questltCtrl
