/*
 * Sets up `KWKingdomCtrl` as a player module and nothing more.
 */
#include "app/state/KWKingdomCtrl.h"

PLAYER_MODULE(KWKingdomCtrl);
