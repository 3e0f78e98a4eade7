// Options, marks and last choices that last between runs.
//   VornDConfigSet("Game:arenaFightView:jumpFight~bool", true, {.byUID = true});
#pragma once

#include <string_view>

#include "engine/base/value.h"

struct ConfigArgs {
  bool byUID = false;  // the player's own; before the login that of the device
};

// False when it can't be kept, which the log tells; for this run it holds all the same.
bool VornDConfigSet(std::string_view key, const Value& value, const ConfigArgs& args = {});
Value VornDConfigGet(std::string_view key, const ConfigArgs& args = {});
