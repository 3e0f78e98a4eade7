// The quest that the main screen's quest line shows: what the city should build next.
#pragma once

#include <optional>

#include "engine/base/value.h"

namespace questCtrl {
// {questID}, or nothing.
std::optional<Table> getPerformingGuideQuest();
}  // namespace questCtrl

namespace questltCtrl {
int getQuestType(const Value& questID);  // a gQuestType
void jumpToFinishedById(const Value& questID);
}  // namespace questltCtrl
