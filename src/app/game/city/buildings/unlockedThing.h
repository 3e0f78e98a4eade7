// What the next level of a building unlocks: depending on the building, another building, a
// technology, or a kind of troops or traps.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

struct UnlockedThing {
  std::string name, icon, des;
  std::string badge;  // the badge of a troop's tier; empty for other things
};
std::optional<UnlockedThing> unlockedThing(BuildingId bid, const Value& id);
