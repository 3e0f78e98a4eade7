// Follows the battle of the pyramid war that the player is watching on its battlefield.
#pragma once

#include "engine/base/fn.h"

// Calls `act` when the battle in `battleKingdom` is over, if the player is still watching it. A
// player watches one battle at a time.
void whenWatchedBattleEnds(int battleKingdom, const Fn<void()>& act);
