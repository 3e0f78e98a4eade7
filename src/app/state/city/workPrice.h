#pragma once

#include "engine/base/value.h"

// The price of a job in gold, depending on its OPERATE_MODE: for missing resources only, or also
// for its time.
double workPrice(const Table& costList, double seconds, int operateMode, bool isArmy = false);
// How many seconds of work on a building must be paid for when it is finished immediately: none if
// a free builder could begin the job and the player then end it for free.
double paidBuildTime(double seconds);
