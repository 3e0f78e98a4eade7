#include "app/state/others/playerCityCtrl.h"

PLAYER_MODULE(playerCityCtrl);
