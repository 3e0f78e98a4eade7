// Places that players name to each other.
#pragma once

#include "engine/base/value.h"

// Leads to {x, y} on the world map. Without a kingdom it lies in the player's own; on a battlefield
// there, as far as that reaches. False, and he is told, when no way leads there.
bool gotoWrittenPlace(const Value& place, const Value& kingdom);
