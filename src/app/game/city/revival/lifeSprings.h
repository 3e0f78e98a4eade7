// What the screens of the springs of life share.
#pragma once

#include <string>

class basePanel;

// "10%": how much of the fallen troops the alliance's help can revive.
std::string aidLimit();
// The items that the points for the fallen buy, without the limit of one claim.
double deathRewards();
// For a window about what can be done while the springs are open: it closes with them.
void closeWithSprings(basePanel& window);
