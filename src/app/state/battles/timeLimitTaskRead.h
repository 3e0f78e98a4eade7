// The monsters to defeat in quests with a time limit.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace timeLimitTaskRead {

// The text key of the monster's name.
std::string getQuestConquerName(ObjId monsterId);

}  // namespace timeLimitTaskRead
