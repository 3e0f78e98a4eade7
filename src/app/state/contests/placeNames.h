// What a place on the map is called, and how it is shown, wherever it is named: in marches, mails,
// notices and the chat.
#pragma once

#include <string>

#include "engine/base/value.h"

// `mapType` is one of gMapObjTypeDef, `id` which one it is, `kind` its subMapType. Empty for what
// has no name of that kind: a city, a field, a monster.
std::string placeName(const Value& mapType, const Value& id, const Value& kind = {});
// The picture that stands for a place which armies can hold, in lists and reports.
std::string placePicture(int mapType, const Value& id, int kind);
