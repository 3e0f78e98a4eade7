// How the castle looks for a while after an event's item was used.
#pragma once

#include <optional>

#include "engine/base/value.h"

struct CastleAppearance {
  // The item that gave the look. Without a look, an item in the player's bag that could give one;
  // nothing if there is none.
  Value itemId;
  double remain = 0, allTime = 0;  // seconds
};
// Returns the look from a snowball if there is one, otherwise the look from a surprise gift.
CastleAppearance checkCastleAppearance();
std::optional<CastleAppearance> checkSnowballFightAppearance();
CastleAppearance surpriseAppearance();
