// What the alliance's buildings cost.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace allianceBuildingltCtrl {

// The cost as a list id, count, id, count, …. `n` is the building's number among its kind, since
// each costs more than the one before.
Table getAllianceBuildCostRes1(SiteId bid, const Value& n = {});

}  // namespace allianceBuildingltCtrl
