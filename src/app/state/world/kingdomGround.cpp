#include "app/state/world/kingdomGround.h"

#include <algorithm>

#include "app/constdef/world/worldMapDef.h"

static constexpr int kLastLandTile = 4;  // higher numbers are water or shore

const TileGrid& kingdomGround::own() {
  static const TileGrid ground = VornDTMXTiledMap::readGrid(
      "tileMaps/kingdom_" + std::to_string(gKingdomClassType::normal) + ".json", "tile");
  return ground;
}

bool kingdomGround::isDry(const TileGrid& ground, CityTile tile, int size) {
  if (std::min(tile.x, tile.y) < 0) return false;
  for (int x = tile.x / kSpan; x <= (tile.x + size - 1) / kSpan; ++x)
    for (int y = tile.y / kSpan; y <= (tile.y + size - 1) / kSpan; ++y)
      if (!ground.has(x, y) || ground.at(x, y) > kLastLandTile) return false;
  return true;
}
