#include "app/state/famousCityCtrl.h"

PLAYER_MODULE(famousCityCtrl);
