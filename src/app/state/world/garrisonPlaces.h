// How many armies of an alliance guard a place together.
#pragma once

#include "engine/base/value.h"

// Places are identified by their ids on the map, which include the kingdom.
namespace garrisonPlaces {

// How many more armies of the player's alliance can join the garrison.
int freeAt(const Value& placeId);
// The key of the text that says why the garrison is full; null while there is room.
const char* whyFull(const Value& placeId);

}  // namespace garrisonPlaces
