// Events that last for days begin and end with the days of the server.
#pragma once

#include "app/common/rules/serviceFunctions.h"

// The server's midnight that is nearest to that time. Games that were begun in the other edition,
// or long ago, have times between two.
inline double nearestMidnight(double time) {
  constexpr double kHalfDay = 43200;
  return serviceFunctions::getTomorrowZeroHourUTC(time - kHalfDay);
}
