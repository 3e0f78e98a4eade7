// The tour of all screens: opens each that has a sample, in both editions, left to right and right
// to left, taps what can be tapped and closes it again.
#pragma once

// Prints what went wrong, the panels without a sample, and last "N passed, N failed". Gives the
// program's exit code.
int tourScreens();
