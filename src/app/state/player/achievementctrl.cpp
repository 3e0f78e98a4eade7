#include "app/state/player/achievementctrl.h"

PLAYER_MODULE(achievementctrl);
