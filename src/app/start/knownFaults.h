// Faults of a check that wait to be mended stand in tests/known/<check>, a name a line, in the
// order of the alphabet. The lists may only shrink.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/fn.h"

using Faults = std::map<std::string, std::string>;  // what each is, by its name

// What is wrong with the list of a check: a fault that isn't there, and one there that hasn't been
// found. `isSought` tells which names this run would have found.
std::vector<std::string> compareWithKnown(const std::string& check, const Faults& found,
                                          const Fn<bool(const std::string& name)>& isSought);

// Lines by which a visit of the tour, in its own process, tells what the whole tour judges.
void tellTour(const std::vector<std::string>& words);
// The words of such a line; none when it is another.
std::vector<std::string> toldTour(std::string_view line);
