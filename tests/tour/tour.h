// The tour of all screens: opens each sample in both editions, left to right and right to left, on
// high and on low screens, looks at it, taps what can be tapped and closes it again.
#pragma once

#include <string_view>

enum class TourKind {
  Taps,      // crashes, hangs, leaks, log messages and visible faults
  Looks,     // only visible faults: see looks.h
  Doors,     // only where taps lead: see doors.h
  Recovery,  // see recovery.h
  Closing,   // see earlyClosing.h
  Mirror,    // see mirrorImage.h
};

// Visits the chosen samples (see `screensOf`), or all if `choice` is empty. `languages` are
// separated by commas; by default, one for each writing direction is used. Prints what went wrong,
// the panels without a sample, and finally "N passed, N failed". Returns the program's exit code.
int tourScreens(std::string_view choice, TourKind kind, std::string_view languages = {});
