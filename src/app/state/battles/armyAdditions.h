// How much all that the player owns and has researched adds to the attack, defence and life of an
// army type in any war.
#pragma once

#include <vector>

#include "engine/base/value.h"

namespace armyAdditions {

struct Share {
  const char* label;  // for developers
  double perMille;
};
// `index` is 1 for attack, 2 for defence and 3 for life. Heroes are given by their places.
std::vector<Share> sharesOf(int armyType, int index, const Table& heroes);
double sumOf(const std::vector<Share>& shares);
// All three for each kind of soldiers in an army, as a Fighter has them. The army has its numbers
// by id.
Table ofArmy(const Table& army, const Table& heroes);
// The same for one that stands in the player's city.
Table ofDefence(const Table& army, const Table& heroes);

// What helps all who march with the player under these heroes, per mille, by its gBuffEffect.
Table ofCaptain(const Table& heroes);

}  // namespace armyAdditions
