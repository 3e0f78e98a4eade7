// What the alliance's buildings cost.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace allianceBuildingltCtrl {

// The cost of a building: id, count, id, count, … `n` is 1 for the first building of its kind, 2
// for the second and so on: each costs more than the one before.
Table getAllianceBuildCostRes1(SiteId bid, const Value& n = {});

}  // namespace allianceBuildingltCtrl
