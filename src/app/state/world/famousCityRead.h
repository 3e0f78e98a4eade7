// The famous cities of the world map, by their ids.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace famousCityRead {

std::string getFamousCityName(const Value& id);      // in the running language
Table getFamousCityCoordinateById(const Value& id);  // {x, y}
std::string getFamousCityImage(const Value& id);
Table getFamousCityTiles();                   // {x, y} of all
Table getFamousCityRewards(const Value& id);  // the number by the item

}  // namespace famousCityRead
