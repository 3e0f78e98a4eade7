// Two questions to the player's city.
#pragma once

#include <optional>

#include "engine/base/value.h"

namespace mainCityFunctions {

int getCastleLv();
// The slot of a building; nothing when the city doesn't have it.
std::optional<int> getBuildIndexByBid(const Value& bid, const Value& iid);

}  // namespace mainCityFunctions
