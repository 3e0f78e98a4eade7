#include "app/state/allianceWorks/famousCityCtrl.h"

PLAYER_MODULE(famousCityCtrl);
