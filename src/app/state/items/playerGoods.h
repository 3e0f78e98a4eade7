// Everything countable that the player owns, by its id, whichever controller keeps it: currencies,
// resources, points, items, troops.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace playerGoods {

double count(ThingId id);
// Whether the player has everything in a list that reads id, count, id, count, …
bool hasList(const Table& list);
// Converts a list id, count, … to records {id, count}, the form in which rewards are shown.
Table records(const Table& list);

// The gold that makes up for what the player lacks to pay a cost.
double goldForMissing(ThingId id, double needed);
double goldForMissing(const Table& costList);

}  // namespace playerGoods
