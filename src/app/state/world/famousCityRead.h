// The famous cities of the world map, by their ids.
#pragma once

#include <string>

#include "app/constdef/tile.h"
#include "engine/base/value.h"

namespace famousCityRead {

std::string getFamousCityName(int id);      // in the current language
Table getFamousCityCoordinateById(int id);  // {x, y}
std::string getFamousCityImage(int id);
Table getFamousCityTiles();          // {x, y} of each city
Table getFamousCityRewards(int id);  // {[item id] = count}

}  // namespace famousCityRead
