// Buffs that the city gets.
#pragma once

namespace cityBuffs {

// Starts the buff with that gBuffEffect, or extends it if it is already running.
void add(int effectId, double seconds, double value);
// Ends the peace shield, because the player has attacked somebody. A new shield has to wait.
void endPeace();

}  // namespace cityBuffs
