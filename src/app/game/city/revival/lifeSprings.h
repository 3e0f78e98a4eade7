// Functions that the screens of the springs of life share.
#pragma once

#include <string>

// "10%": what share of the fallen troops the alliance's help can revive.
std::string aidLimit();
// How many items the points for the fallen troops are worth, without the limit for a single claim.
// With `ofListed`, only kinds of troops that have fallen count, as in the log.
double deathRewards(bool ofListed = false);
