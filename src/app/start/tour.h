// The tour of all screens: opens each sample in both editions, left to right and right to left, on
// high and on low screens, looks at it, taps what can be tapped and closes it again.
#pragma once

#include <string_view>

enum class TourKind {
  Taps,      // what breaks, hangs, leaks, is told in the log, or that a player would see as wrong
  Looks,     // only the last: see looks.h
  Doors,     // only where taps lead: see doors.h
  Recovery,  // see recovery.h
};

// Visits the samples of that choice, all without one; see `screensOf`. `languages` are apart by
// commas; without any it is one of each direction. Prints what went wrong, the panels without a
// sample, and last "N passed, N failed". Gives the program's exit code.
int tourScreens(std::string_view choice, TourKind kind, std::string_view languages = {});
