// Who watches a battle of the pyramid war on its battlefield.
#pragma once

#include "engine/base/fn.h"

// Acts when that battle is over, if the player still watches it then. He watches one at a time.
void whenWatchedBattleEnds(int battleKingdom, const Fn<void()>& act);
