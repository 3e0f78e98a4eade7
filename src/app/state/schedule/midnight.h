// Events that last for days begin and end at the server's midnight.
#pragma once

#include "app/common/rules/serviceFunctions.h"

// The server's midnight nearest to `time`. Games begun in the other edition, or long ago, have
// times that aren't at midnight.
inline double nearestMidnight(double time) {
  constexpr double kHalfDay = 43200;
  return serviceFunctions::getTomorrowZeroHourUTC(time - kHalfDay);
}
