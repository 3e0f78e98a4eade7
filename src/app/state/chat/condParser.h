// Conditions on the player, such as those for the entries of a menu.
#pragma once

#include "engine/base/value.h"

namespace condParser {

// Whether the player meets a condition. `condtype` is a gCondType; `condvalue` is the level, rank,
// permission, player or alliance that the condition is about.
bool verify(int condtype, const Value& condvalue);

}  // namespace condParser
