// Helpers for events that repeat at fixed intervals.
#pragma once

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"

// How many times an event that repeats every `pause` seconds has happened between `before` and
// `now`.
inline int timesBetween(double before, double now, double pause) {
  constexpr double kMost = 1e6;
  return int(std::clamp(std::floor(now / pause) - std::floor(before / pause), 0.0, kMost));
}

// Whether a Monday has begun between `before` and `now`, in the server's time zone.
inline bool isNewWeek(double before, double now) {
  constexpr int kMonday = 1;
  return *serviceFunctions::getNextWeekDayUTC(kMonday, before) <= now;
}
