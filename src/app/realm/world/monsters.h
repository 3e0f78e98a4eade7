// The monsters and bosses of the map.
#pragma once

namespace monsters {

// The food, and the wood, that whoever beats one of that level brings home. High levels cost more
// soldiers, and pay for them.
constexpr double spoilsOf(int level) { return 1000 * level * (1 + level / 8.0); }

// One has fallen; others come elsewhere.
void defeat(int x, int y);

// Whether the fight with that boss still had rewards today.
bool countBossFight(long long objId, bool isWon);

}  // namespace monsters
