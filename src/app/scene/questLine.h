// What the line over the chat proposes to the player next, and where a tap on it leads.
#pragma once

#include <optional>
#include <string>

#include "engine/base/fn.h"

namespace questLine {

struct Step {
  std::string text;
  Fn<void()> go;
};
// At first what only waits for a tap, then what a builder could do, then what the city's other
// people could. Nothing when there is nothing to do.
std::optional<Step> next();

}  // namespace questLine
