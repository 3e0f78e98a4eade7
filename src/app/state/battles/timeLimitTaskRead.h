// The monsters of the timed conquests.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace timeLimitTaskRead {

// The text key of the monster's name.
std::string getQuestConquerName(const Value& monsterId);

}  // namespace timeLimitTaskRead
