// Everything countable that the player owns, by its id, whichever controller keeps it: currencies,
// resources, points, items, troops.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace playerGoods {

double count(ThingId id);
// The same for a list that reads id, count, id, count, …
bool hasList(const Table& list);
// The list as records {id, count}, as rewards are shown.
Table records(const Table& list);

// The gold that replaces what the player lacks of a cost.
double goldForMissing(ThingId id, double needed);
double goldForMissing(const Table& costList);

}  // namespace playerGoods
