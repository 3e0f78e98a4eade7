// Names and pictures of places on the map, as shown in marches, mails, notices and the chat.
#pragma once

#include <string>

#include "engine/base/value.h"

// `mapType` is a gMapObjTypeDef, `id` the id of the place (of an alliance building, its kind), and
// `kind` its subMapType. Empty for cities, fields and monsters, which have no names of their own.
std::string placeName(const Value& mapType, const Value& id, const Value& kind = {});
// The picture of a place that armies can hold, for lists and reports.
std::string placePicture(int mapType, const Value& id, int kind);
