// Buffs that the city gets.
#pragma once

namespace cityBuffs {

// Starts the buff with that gBuffEffect, or extends it if it is already running. `itemId` is the
// item that gives it.
void add(int effectId, double seconds, double value, int itemId = 0);
// Ends the peace shield, because the player has attacked somebody. A new shield has to wait.
void endPeace();

}  // namespace cityBuffs
