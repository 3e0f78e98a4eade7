// Finds free ground on the player's map.
#pragma once

#include <optional>
#include <vector>

#include "app/constdef/tile.h"
#include "app/state/world/realmMap.h"

namespace freeGround {

constexpr int kFarthest = 8;

// Whether the square that begins at `tile`, with sides of `size` tiles, is dry land with nothing on
// it.
bool isFree(CityTile tile, int size, const std::vector<MapObject>& objects);
std::optional<CityTile> near(CityTile place, int size, int farthest = kFarthest);
// Returns free ground on the alliance's land; nothing if the alliance has no palace.
std::optional<CityTile> nearPalace(int size);

}  // namespace freeGround
