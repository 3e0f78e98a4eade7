// The settings that stay on the device between runs. A key ends in "~" and the kind of its value:
// string, integer, float, bool or table.
#pragma once

#include <string_view>

#include "engine/base/value.h"

namespace localSettingRead {

// Stands between a player's id and the key in settings of that player's own.
inline constexpr std::string_view splitString = "@";

// An unset key reads as "", 0, false or an empty table; an unset float as nothing, which the sound
// takes for full volume. A table is the caller's own.
Value getItem(std::string_view key);
// Kept at once. False when it can't be kept, which the log tells.
bool setItem(std::string_view key, const Value& value);

}  // namespace localSettingRead
