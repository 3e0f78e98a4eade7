// Whether the player gets on in a screen whose answers were lost or refused when it opened, or when
// its list was to go on: after the wait, with what he can do there, it shows what it shows
// otherwise, and its X works. Where taps are refused or lost, too, its buttons answer again and its
// X works.
#pragma once

#include <string>
#include <vector>

#include "app/start/clientRun.h"

struct PoorScreen {
  std::string fault;   // "always", "lost", "refused", "next page lost", "tap lost", …
  std::string detail;  // what the player misses
};

// Looks at one sample; without taps it takes a third less.
std::vector<PoorScreen> poorAfterFailures(const std::string& sample, const ClientRun& run,
                                          bool withTaps = true);
