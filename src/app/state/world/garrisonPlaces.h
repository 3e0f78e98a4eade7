// How many armies of an alliance guard a place together.
#pragma once

#include "engine/base/value.h"

// Places are named by their ids on the map, which tell their kingdom, too.
namespace garrisonPlaces {

// How many of the player's alliance can still come.
int freeAt(const Value& placeId);
// The text that says why no more can come; null while there is room.
const char* whyFull(const Value& placeId);

}  // namespace garrisonPlaces
