// Which monster of the world map the player is led to when he is to hunt.
#pragma once

#include "app/constdef/player/armyDef.h"
#include "engine/base/value.h"

namespace prey {

// The highest level that an army of the soldiers at home, or of all, beats without great losses; 0
// when there is none.
int highestLevel(int armyOpType = gArmyOpType::normal);
// The tile of one up to that level: the highest that isn't far, as it brings the most, or else the
// nearest. Those on which an army of the player marches are left out.
Table placeUpTo(int level);

}  // namespace prey
