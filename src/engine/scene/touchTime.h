// The time of the touch event now being handled, in seconds. It isn't that of the frame, since many
// events are handled together after a slow one. Only differences are meaningful.
#pragma once

#include <optional>

double touchTime();
// Sets the time reported by the device; without one, the time of the frames is used.
void setTouchTime(std::optional<double> seconds);
