// Options, marks and last choices that last between runs.
//   VornDConfigSet("Game:arenaFightView:jumpFight~bool", true, {.byUID = true});
#pragma once

#include <string_view>

#include "engine/base/value.h"

struct ConfigArgs {
  bool byUID = false;  // the player's own; before the login that of the device
};

void VornDConfigSet(std::string_view key, const Value& value, const ConfigArgs& args = {});
Value VornDConfigGet(std::string_view key, const ConfigArgs& args = {});
