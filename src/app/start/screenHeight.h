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

// A screen of that height as the game uses it; 0 is the usual one.
Display displayOf(double height);

// Each frame tells how high the phone's screen is now: its owner may unfold it, or have two apps
// share it. What is open was made for the height before, so the game takes the new one when only
// the main screen is left.
void followHeight(double height);
