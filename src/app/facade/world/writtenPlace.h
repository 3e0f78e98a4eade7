// Opens places on the map that players have written to each other.
#pragma once

#include "engine/base/value.h"

// Goes to {x, y} on the world map. Without a kingdom the place is in the player's own; for a player
// on a battlefield it is there, if the battlefield is large enough. Returns false, and tells the
// player, if the place can't be reached.
bool gotoWrittenPlace(const Value& place, const Value& kingdom);
