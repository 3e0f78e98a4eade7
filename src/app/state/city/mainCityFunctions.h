// Shortcuts to the castle's level and to the slots of the city's buildings.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace mainCityFunctions {

int getCastleLv();
// The slot of a building; nothing when the city doesn't have it.
std::optional<int> getBuildIndexByBid(BuildingId bid, PlotId iid);

}  // namespace mainCityFunctions
