// Functions that the screens of the springs of life share.
#pragma once

#include <string>

// "10%": what share of the fallen troops the alliance's help can revive.
std::string aidLimit();
// Returns how many items the player can claim for the fallen troops, without the limit for a single
// claim. With `ofListed`, skips kinds whose `deadNum` is 0, as the list of the fallen does.
double deathRewards(bool ofListed = false);
