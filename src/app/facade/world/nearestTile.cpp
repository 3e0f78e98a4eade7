#include "app/facade/world/nearestTile.h"

#include <cmath>

#include "app/constdef/tile.h"
#include "app/facade/city/cityBuildings.h"

Table nearestTile(const Table& tiles) {
  constexpr double kFarthest = 99998;
  const CityTile home = gGetCityPos();
  Table nearest{{"x", 0}, {"y", 0}};
  double best = kFarthest;
  for (const Value& tile : tiles.values()) {
    const double way = std::hypot(tile["x"].num() - home.x, tile["y"].num() - home.y);
    if (way >= best) continue;
    best = way;
    nearest = tile.table();
  }
  return nearest;
}
