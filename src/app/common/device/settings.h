// Options, flags and last choices that are kept between runs.
//   VornDConfigSet("Game:arenaFightView:jumpFight~bool", true, {.byUID = true});
#pragma once

#include <string_view>

#include "engine/base/value.h"

struct ConfigArgs {
  bool byUID = false;  // kept per player; before the login, per device
};

// Returns false, and logs a line, when the value can't be saved; it still applies for this run.
bool VornDConfigSet(std::string_view key, const Value& value, const ConfigArgs& args = {});
Value VornDConfigGet(std::string_view key, const ConfigArgs& args = {});
