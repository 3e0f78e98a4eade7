// The settings that stay on the device between runs. A key ends in "~" and the kind of its value:
// string, integer, float, bool or table.
#pragma once

#include <string_view>

#include "engine/base/value.h"

namespace localSettingRead {

// Separates a player's id from the key in settings that belong to that player.
inline constexpr std::string_view splitString = "@";

// An unset key reads as "", 0, false or an empty table; an unset float as nothing, which the sound
// settings treat as full volume. A returned table is a copy that the caller may change.
Value getItem(std::string_view key);
// Saves the value immediately. Returns false, and logs a line, when that fails.
bool setItem(std::string_view key, const Value& value);

}  // namespace localSettingRead
