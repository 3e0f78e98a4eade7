// What a building's coming level unlocks, by the kind of building: a building at the castle,
// research at the college, a troop or trap where those are trained.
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
