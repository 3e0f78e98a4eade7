#pragma once

#include "engine/base/value.h"

// The gold that a work takes, as its OPERATE_MODE says: for what is missing of its costs, or also
// for its time.
double workPrice(const Table& costList, double seconds, int operateMode, bool isArmy = false);
// The seconds of a building's work that cost gold when it is done at once: none of what an idle
// builder could begin and the player end for free.
double paidBuildTime(double seconds);
