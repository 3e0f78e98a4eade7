// What a contest has brought is the player's at once, and a mail tells him of it.
#pragma once

#include <vector>

#include "engine/base/value.h"

struct Prize {
  double id, count;
};
// `reason` is the key of a text, or one with what fills it in: see mailFunctions::getTold. It is
// the mail's title, too, unless that is given.
void givePrizes(const Value& reason, const std::vector<Prize>& prizes, const Value& title = {});
// To the player, who has taken {mapType, objId} for his alliance.
void givePrizesOfPlace(const Table& place, const std::vector<Prize>& prizes);
// Of a list {id, count, id, count, …}.
std::vector<Prize> prizesOf(const Value& goods);
