// Buffs that the city gets.
#pragma once

namespace cityBuffs {

// Begins one with that gBuffEffect, or extends the one that runs.
void add(int effectId, double seconds, double value);

}  // namespace cityBuffs
