// Everything countable that the player owns, by its id, whichever controller keeps it: currencies,
// resources, points, items, troops.
#pragma once

#include <string_view>

#include "engine/base/value.h"

namespace playerGoods {

double count(const Value& id);
void gain(const Value& id, double count);
// Takes that many of the player's goods. False, and nothing taken, when he has fewer.
bool pay(const Value& id, double count);

// The same for a list that reads id, count, id, count, …
void gainList(const Table& list);
bool hasList(const Table& list);
bool payList(const Table& list);
// The list as records {id, count}, as rewards are shown.
Table records(const Table& list);

// The gold that replaces what the player lacks of a cost.
double goldForMissing(const Value& id, double needed);
double goldForMissing(const Table& costList);
// Takes the cost of a work as its OPERATE_MODE says, and answers a gErrDef code. Gold replaces what
// is missing, or also the time when the work is done at once.
std::string_view payWork(const Table& costList, double seconds, int operateMode,
                         bool isArmy = false);

}  // namespace playerGoods
