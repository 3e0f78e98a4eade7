// Yes or no questions about the player, as menus ask them.
#pragma once

#include "engine/base/value.h"

namespace condParser {

// `condtype` is a gCondType, `condvalue` the level, rank, permission, player or alliance.
bool verify(int condtype, const Value& condvalue);

}  // namespace condParser
