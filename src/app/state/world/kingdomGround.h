// The ground of the kingdoms' maps.
#pragma once

#include "app/common/effects/maps/VornDTMXTiledMap.h"
#include "app/constdef/tile.h"

namespace kingdomGround {

// The side of a ground tile, in tiles of the map.
inline constexpr int kSpan = 3;

// The ground of the player's own kingdom.
const TileGrid& own();
// Whether something of that size can stand there: on the map, and not in the water.
bool isDry(const TileGrid& ground, CityTile tile, int size);

}  // namespace kingdomGround
