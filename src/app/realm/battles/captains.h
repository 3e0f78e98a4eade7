// The bonuses with which a lord leads others into battle.
#pragma once

#include "engine/base/value.h"

namespace captains {

// What another lord than the player adds to all whom he leads, as a Fighter has it. The army has
// its numbers by id.
Table additionsOfOthers(const Table& army);

}  // namespace captains
