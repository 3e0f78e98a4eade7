// Who holds which rank in the arena.
#pragma once

#include "app/state/arena/arenaRecords.h"

namespace arenaLadder {

// A player by his id, or a robot by his negative number.
using Place = long long;
Place at(int rank);  // 0 beyond the last rank
arenaPlayerRow rowOf(Place who, int rank);
arenaPlayerRow ownRow();
// Wherever others go, they stay as strong as where they first stood: at that rank.
int strengthRank(const arenaPlayerRow& other);
// The player takes that rank, and who held it gets his.
void take(int rank);

}  // namespace arenaLadder
