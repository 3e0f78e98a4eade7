// What the alliance's warehouse pays for.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace warehouse {

// Takes the cost of a building, a list of alternating ids and counts, from the warehouse, the
// alliance's score and the player. If anything is missing, takes nothing and returns false.
bool payForBuilding(SiteId bid, const Table& cost);

}  // namespace warehouse
