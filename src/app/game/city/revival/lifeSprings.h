// What the screens of the springs of life share.
#pragma once

#include <string>

// "10%": how much of the fallen troops the alliance's help can revive.
std::string aidLimit();
// The items that the points for the fallen buy, without the limit of one claim.
double deathRewards();
