#include "app/state/chat/accountExtCtrl.h"

PLAYER_MODULE(accountExtCtrl);

accountExtCtrl::accountExtCtrl() : isGM_(realm("lordInfo")["isGM"].isTrue()) {}
