// The monsters and bosses of the map.
#pragma once

namespace monsters {

// The amount of food, and also of wood, for beating a monster of that level. High levels cost more
// soldiers, and pay accordingly.
constexpr double spoilsOf(int level) { return 1000 * level * (1 + level / 8.0); }

// Removes a monster that has fallen. Another one appears elsewhere.
void defeat(int x, int y);

// Counts a fight with that boss. Returns whether it still had rewards today.
bool countBossFight(long long objId, bool isWon);

}  // namespace monsters
