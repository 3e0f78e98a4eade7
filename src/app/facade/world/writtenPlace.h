// Opens places on the map that players have written to each other.
#pragma once

#include "engine/base/value.h"

// Goes to {x, y} on the world map. Without a `kingdom`, the place is on the battlefield where the
// player is, if that has such a place, and otherwise in the player's own kingdom. Returns false,
// and tells the player, if the place can't be reached.
bool gotoWrittenPlace(const Value& place, const Value& kingdom);
