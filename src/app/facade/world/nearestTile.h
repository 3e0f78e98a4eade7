// Finds the place on the world map that a button leads to.
#pragma once

#include "engine/base/value.h"

// Returns the tile of `tiles`, {x, y} each, that is nearest to the player's city; (0, 0) if there
// are none.
Table nearestTile(const Table& tiles);
