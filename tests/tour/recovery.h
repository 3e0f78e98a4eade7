// Checks whether the player can go on in a screen after answers were lost or refused. If that
// happened while the screen opened or its list loaded the next page, the player must be able to
// bring up the usual contents afterwards, and the X must work. If it happened to taps, the buttons
// must respond again and the X must work.
#pragma once

#include <string>
#include <vector>

#include "app/start/clientRun.h"

struct PoorScreen {
  std::string fault;   // "always", "lost", "refused", "next page lost", "tap lost", …
  std::string detail;  // what is wrong with the screen
};

// Checks one sample. Without taps it takes a third less time.
std::vector<PoorScreen> poorAfterFailures(const std::string& sample, const ClientRun& run,
                                          bool withTaps = true);
