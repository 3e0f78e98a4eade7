// How much the player's possessions and research add to the attack, defence and life of an army
// type in any war.
#pragma once

#include <vector>

#include "engine/base/value.h"

namespace armyAdditions {

struct Share {
  const char* label;  // a name that only developers see
  double perMille;
};
// What each source adds. `index` is 1 for attack, 2 for defence and 3 for life. `heroes` are ids by
// place.
std::vector<Share> sharesOf(int armyType, int index, const Table& heroes);
double sumOf(const std::vector<Share>& shares);
// What is added to attack, defence and life of each kind of soldier in an army, in the form of
// `Fighter::additions`. `army` has the number of soldiers by id.
Table ofArmy(const Table& army, const Table& heroes);
// Like `ofArmy`, for an army that defends the player's city.
Table ofDefence(const Table& army, const Table& heroes);

// What the player adds to all armies of a march that they lead with `heroes`: per mille, by
// gBuffEffect.
Table ofCaptain(const Table& heroes);

}  // namespace armyAdditions
