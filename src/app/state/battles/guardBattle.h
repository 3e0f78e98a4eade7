// What comes of a march on a place that belongs to no lord.
#pragma once

#include "app/state/world/realmMap.h"

namespace guardBattle {

// Whether the player's army, [{id, num}] under heroes by their ids, beats those who guard the place
// for themselves. Whom its holders have sent there, nobody knows before.
bool isWon(const Table& army, const Table& heroIds, const MapObject& place);

}  // namespace guardBattle
