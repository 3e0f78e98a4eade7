/*
 * Registers the module, whose requests are constants that need no code here.
 */
#include "app/state/alliance/allianceSetting.h"

PLAYER_MODULE(allianceSetting);
