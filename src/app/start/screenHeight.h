// The heights of screens, in design points. All screens are as wide as the design.
#pragma once

#include <algorithm>
#include <cmath>

#include "engine/scene/stage.h"

inline constexpr double kLowestScreen = 853, kHighestScreen = 1386;  // the range of all devices

// The height of a phone's screen, from its size in pixels. The phone may be held sideways.
inline double heightOfPhone(int width, int height) {
  const double longer = std::max(width, height), shorter = std::max(1, std::min(width, height));
  return std::clamp(std::round(Display().width * longer / shorter), kLowestScreen, kHighestScreen);
}

// The display for a screen of that height; 0 is the usual one.
Display displayOf(double height);

// Call in each frame with the height of the phone's screen, which changes when the phone is
// unfolded or two apps share the screen. Open screens were made for the previous height, so the
// game adopts the new one when only the main screen is left.
void followHeight(double height);
