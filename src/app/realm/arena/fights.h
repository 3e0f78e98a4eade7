// Fights in the arena that others start against the player.
#pragma once

namespace arenaFights {

// A few times a day somebody fights for the player's rank. Handles all such fights between `before`
// and `now`.
void defend(double before, double now);

}  // namespace arenaFights
