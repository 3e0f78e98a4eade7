// How the castle looks for a while after an event's item was used.
#pragma once

#include <optional>

#include "engine/base/value.h"

struct CastleAppearance {
  Value itemId;  // the item that gives the look; nothing when there is neither a look nor an item
  double remain = 0, allTime = 0;  // seconds
};
// Returns the look from a snowball if there is one, otherwise the look from a surprise gift.
CastleAppearance checkCastleAppearance();
std::optional<CastleAppearance> checkSnowballFightAppearance();
CastleAppearance surpriseAppearance();
