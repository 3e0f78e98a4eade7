// Buffs that the city gets.
#pragma once

namespace cityBuffs {

// Begins one with that gBuffEffect, or extends the one that runs.
void add(int effectId, double seconds, double value);
// The player has attacked somebody: his peace shield falls, and a new one has to wait.
void endPeace();

}  // namespace cityBuffs
