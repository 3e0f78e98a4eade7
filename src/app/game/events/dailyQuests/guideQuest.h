// The quest that the main screen's quest line shows: what the city should build next.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace questCtrl {
// {questID}, or nothing.
std::optional<Table> getPerformingGuideQuest();
}  // namespace questCtrl

namespace questltCtrl {
int getQuestType(TaskId questID);  // a gQuestType
void jumpToFinishedById(TaskId questID);
}  // namespace questltCtrl
