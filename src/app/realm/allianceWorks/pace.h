// What happens again and again by itself.
#pragma once

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"

// How often something has happened in between that happens every `pause` seconds.
inline int timesBetween(double before, double now, double pause) {
  constexpr double kMost = 1e6;
  return int(std::clamp(std::floor(now / pause) - std::floor(before / pause), 0.0, kMost));
}

// Whether a Monday has begun in between, where the server stands.
inline bool isNewWeek(double before, double now) {
  constexpr int kMonday = 1;
  return *serviceFunctions::getNextWeekDayUTC(kMonday, before) <= now;
}
