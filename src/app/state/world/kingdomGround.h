// The ground of the kingdoms' maps.
#pragma once

#include "app/common/effects/maps/VornDTMXTiledMap.h"
#include "app/constdef/tile.h"

namespace kingdomGround {

// A tile of the ground covers so many of the map's tiles on a side.
inline constexpr int kSpan = 3;

// That of the player's own kingdom.
const TileGrid& own();
// Whether something of that size can stand there: on the map, and not in the water.
bool isDry(const TileGrid& ground, CityTile tile, int size);

}  // namespace kingdomGround
