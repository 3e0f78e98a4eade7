// Touches as widgets hear them. A touch that moved no more than TOUCH_MOVED_ERROR_VALUE points is a
// tap.
#pragma once

#include "engine/geometry.h"

enum class TouchPhase { Began, Moved, Ended, Canceled };

inline constexpr double TOUCH_MOVED_ERROR_VALUE = 8;

struct Touch {
  TouchPhase phase = TouchPhase::Began;
  int id = 0;
  Point begin;  // all in world points
  Point previous;
  Point at;
  bool isTap() const {
    double dx = at.x - begin.x, dy = at.y - begin.y;
    return dx * dx + dy * dy <= TOUCH_MOVED_ERROR_VALUE * TOUCH_MOVED_ERROR_VALUE;
  }
};
