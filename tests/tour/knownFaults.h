// Known faults that are still to be fixed are listed in tests/known/<check>, one name per line, in
// alphabetical order. The lists may only shrink.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/fn.h"

using Faults = std::map<std::string, std::string>;  // details by the fault's name

// Compares the faults that a check has found with its list. Returns those that aren't listed, and
// the listed ones that are gone. `isSought` says which names this run would have found.
std::vector<std::string> compareWithKnown(const std::string& check, const Faults& found,
                                          const Fn<bool(const std::string& name)>& isSought);

// Writes a line with which a visit, in its own process, reports to the tour.
void tellTour(const std::vector<std::string>& words);
// The words of a line that `tellTour` has written; empty for any other line.
std::vector<std::string> toldTour(std::string_view line);
