// Which monster of the world map the player is led to when he is to hunt.
#pragma once

#include "app/constdef/player/armyDef.h"
#include "engine/base/value.h"

namespace prey {

// The highest level that an army of the soldiers at home, or of all, beats without great losses; 0
// when there is none.
int highestLevel(int armyOpType = gArmyOpType::normal);
// The tile of the one up to that level that is most worth its way: higher ones bring more, and
// whoever only looks nearby has soon hunted them all. Those on which an army of the player marches
// are left out. (0, 0) without any.
Table placeUpTo(int level);

}  // namespace prey
