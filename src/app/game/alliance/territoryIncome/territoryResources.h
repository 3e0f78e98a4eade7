// What the territory yields to a member. Higher castles get more kinds.
#pragma once

#include "app/constdef/gameIDDef.h"
#include "engine/scene/node.h"

namespace territoryResources {

struct Resource {
  int id;
  const char* name;  // in the names of its nodes
};
inline constexpr Resource kAll[] = {{gIDDef::FOOD_SAFE, "food"},
                                    {gIDDef::WOOD_SAFE, "wood"},
                                    {gIDDef::IRON_SAFE, "iron"},
                                    {gIDDef::MITHRIL_SAFE, "mithril"}};

// Shows those nodes "Node_<name>" of the row that the player's castle allows, centred.
void showUnlocked(Node& row, double gap);

}  // namespace territoryResources
