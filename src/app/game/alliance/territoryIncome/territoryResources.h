// The resources that the territory yields to a member. Higher castles unlock more kinds.
#pragma once

#include "app/constdef/gameIDDef.h"
#include "engine/scene/node.h"

namespace territoryResources {

struct Resource {
  int id;
  const char* name;  // part of the names of the resource's nodes
};
inline constexpr Resource kAll[] = {{gIDDef::FOOD_SAFE, "food"},
                                    {gIDDef::WOOD_SAFE, "wood"},
                                    {gIDDef::IRON_SAFE, "iron"},
                                    {gIDDef::MITHRIL_SAFE, "mithril"}};

// Shows the nodes "Node_<name>" of the resources that the player's castle has unlocked, centred in
// the row.
void showUnlocked(Node& row, double gap);

}  // namespace territoryResources
