// What a contest has brought is the player's at once, and a mail tells him of it.
#pragma once

#include <vector>

#include "engine/base/value.h"

struct Prize {
  double id, count;
};
// `reason` is the key of a text, or one with what fills it in: see mailFunctions::getTold.
void givePrizes(const Value& reason, const std::vector<Prize>& prizes);
