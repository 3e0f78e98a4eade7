// When a finger did what is heard now, in seconds: a slow frame hears much at once. Good for
// differences only.
#pragma once

#include <optional>

double touchTime();
// As the device says; while it doesn't, the time of the frames counts.
void setTouchTime(std::optional<double> seconds);
