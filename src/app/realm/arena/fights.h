// The fights that come to the player by themselves.
#pragma once

namespace arenaFights {

// Some times a day somebody fights for the player's rank: all who did in that time.
void defend(double before, double now);

}  // namespace arenaFights
