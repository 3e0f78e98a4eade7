#include "app/state/activities/romeActivityCtrl.h"

PLAYER_MODULE(romeActivityCtrl);
