// What the alliance's warehouse pays for.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace warehouse {

// Takes the cost of a building, a list that reads id, count, …, from whoever has it: the warehouse,
// the alliance's score or the player. False, and nothing taken, when something is missing.
bool payForBuilding(SiteId bid, const Table& cost);

}  // namespace warehouse
