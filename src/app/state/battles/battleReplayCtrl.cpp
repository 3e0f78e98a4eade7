/*
 * Registers battleReplayCtrl as a player module; its one question is declared in the header.
 */
#include "app/state/battles/battleReplayCtrl.h"

PLAYER_MODULE(battleReplayCtrl);
