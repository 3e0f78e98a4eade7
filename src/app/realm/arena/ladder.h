// Who holds which rank in the arena.
#pragma once

#include "app/state/arena/arenaRecords.h"

namespace arenaLadder {

// A player's id, or a robot's number as a negative value.
using Place = long long;
Place at(int rank);  // 0 for ranks beyond the last one
arenaPlayerRow rowOf(Place who, int rank);
arenaPlayerRow ownRow();
// The rank that matches an opponent's strength: the first rank they held, wherever they move.
int strengthRank(const arenaPlayerRow& other);
// Gives the player that rank. Its holder gets the player's former rank.
void take(int rank);

}  // namespace arenaLadder
