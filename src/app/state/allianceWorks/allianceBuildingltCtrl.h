// What the alliance's buildings cost.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace allianceBuildingltCtrl {

// A list that reads id, count, id, count, …; `n` tells the how many-th of its kind the building is,
// since each costs more than the one before.
Table getAllianceBuildCostRes1(SiteId bid, const Value& n = {});

}  // namespace allianceBuildingltCtrl
