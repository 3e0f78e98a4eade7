// How many armies of an alliance can guard a place together.
#pragma once

#include "engine/base/value.h"

// Places are identified by their ids on the map, which include the kingdom.
namespace garrisonPlaces {

// How many more armies the player's allies can send to the garrison.
int freeAt(const Value& placeId);
// The key of the text that says why the player's army can't join the garrison; null if it can. An
// alliance building always has room for the player's army, however many allies are there.
const char* whyFull(const Value& placeId);

}  // namespace garrisonPlaces
