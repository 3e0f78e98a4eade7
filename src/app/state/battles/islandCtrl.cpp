/*
 * Registers the island's module and isLevelLocked: with `passed` at 3, level 4 is open and 5
 * locked.
 */
#include "app/state/battles/islandCtrl.h"

#include "app/state/base/moduleOperations.h"

PLAYER_MODULE(islandCtrl);
MODULE_OPERATION(islandCtrl, isLevelLocked);
