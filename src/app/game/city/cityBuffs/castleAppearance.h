// How the castle looks for a while after an event's item was used.
#pragma once

#include <optional>

#include "engine/base/value.h"

struct CastleAppearance {
  Value itemId;  // that gives it; nothing when there is neither an appearance nor an item
  double remain = 0, allTime = 0;  // seconds
};
// A snowball's comes first, then that of a surprise gift.
CastleAppearance checkCastleAppearance();
std::optional<CastleAppearance> checkSnowballFightAppearance();
// That of a surprise gift alone.
CastleAppearance surpriseAppearance();
