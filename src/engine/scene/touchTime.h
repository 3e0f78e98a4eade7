// The time of the touch event now being handled, in seconds. It differs from the time of the frame,
// since many events are handled together after a slow frame. Only differences are meaningful.
#pragma once

#include <optional>

double touchTime();
// Sets the time reported by the device; without a value, the time of the frames is used.
void setTouchTime(std::optional<double> seconds);
