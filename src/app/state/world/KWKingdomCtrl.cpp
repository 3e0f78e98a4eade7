#include "app/state/world/KWKingdomCtrl.h"

PLAYER_MODULE(KWKingdomCtrl);
