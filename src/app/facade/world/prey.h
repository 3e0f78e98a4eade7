#pragma once

namespace prey {

// The highest level of the monsters that an army of the player's soldiers at home beats; 0 when
// there is none.
int highestLevel();

}  // namespace prey
