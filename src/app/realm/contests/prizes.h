// What a contest has brought is the player's at once, and a mail tells him of it.
#pragma once

#include <string>
#include <vector>

#include "engine/base/value.h"

struct Prize {
  double id, count;
};
void givePrizes(const std::string& reason, const std::vector<Prize>& prizes);
