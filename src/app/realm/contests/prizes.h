// Gives the player the prizes of a contest immediately, and sends a mail about them.
#pragma once

#include <vector>

#include "engine/base/value.h"

struct Prize {
  double id, count;
};
// `reason` is the key of a text, or a table with the key and the values to fill in: see
// mailFunctions::getTold. It is also the mail's title, unless `title` is given.
void givePrizes(const Value& reason, const std::vector<Prize>& prizes, const Value& title = {});
// Rewards the player for taking {mapType, objId} for their alliance.
void givePrizesOfPlace(const Table& place, const std::vector<Prize>& prizes);
// Converts a list {id, count, id, count, …}.
std::vector<Prize> prizesOf(const Value& goods);
