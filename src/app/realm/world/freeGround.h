// Where on the player's map there is room for something more.
#pragma once

#include <optional>
#include <vector>

#include "app/constdef/tile.h"
#include "app/state/world/realmMap.h"

namespace freeGround {

constexpr int kFarthest = 8;

// Whether dry land lies there for so many tiles each way, and nothing on it.
bool isFree(CityTile tile, int size, const std::vector<MapObject>& objects);
std::optional<CityTile> near(CityTile place, int size, int farthest = kFarthest);
// On the alliance's land; nothing without a palace.
std::optional<CityTile> nearPalace(int size);

}  // namespace freeGround
