// How high screens are in design points, as wide as the design is.
#pragma once

#include <algorithm>
#include <cmath>

#include "engine/scene/stage.h"

inline constexpr double kLowestScreen = 853, kHighestScreen = 1386;  // of all devices

// That of a phone by its pixels. It may still lie on its side.
inline double heightOfPhone(int width, int height) {
  const double longer = std::max(width, height), shorter = std::max(1, std::min(width, height));
  return std::clamp(std::round(Display().width * longer / shorter), kLowestScreen, kHighestScreen);
}
