// How many armies of an alliance guard a place together.
#pragma once

#include "app/constdef/tile.h"

namespace garrisonPlaces {

// How many of the player's alliance can still come.
int freeAt(CityTile tile);
// The text that says why no more can come; null while there is room.
const char* whyFull(CityTile tile);

}  // namespace garrisonPlaces
