// How the groups of a battle are shown.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace soldierConfig {

// The picture for a group, by the group's key.
std::string getSoldierIcon(const Value& key);

}  // namespace soldierConfig
