// The monsters and bosses of the map.
#pragma once

namespace monsters {

// One has fallen; others come elsewhere.
void defeat(int x, int y);

// Whether the fight with that boss still had rewards today.
bool countBossFight(long long objId, bool isWon);

}  // namespace monsters
