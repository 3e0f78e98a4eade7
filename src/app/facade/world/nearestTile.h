// Of places on the world map, the one that a button leads to.
#pragma once

#include "engine/base/value.h"

// The one of `tiles`, {x, y} each, that is nearest to the player's city; (0, 0) without any.
Table nearestTile(const Table& tiles);
