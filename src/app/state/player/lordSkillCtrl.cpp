/*
 * Makes lordSkillCtrl a player module; its query divides a recorded buff by 1000, so 50 gives
 * 0.05.
 */
#include "app/state/player/lordSkillCtrl.h"

PLAYER_MODULE(lordSkillCtrl);
