// Events that last for days begin and end at the server's midnight.
#pragma once

#include "app/common/rules/serviceFunctions.h"

// The server's midnight nearest to `time`. Times in a saved game aren't always at midnight: the
// game may have begun in the other edition, or long ago.
inline double nearestMidnight(double time) {
  constexpr double kHalfDay = 43200;
  return serviceFunctions::getTomorrowZeroHourUTC(time - kHalfDay);
}
