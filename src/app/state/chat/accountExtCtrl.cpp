/*
 * Reads the game master's flag from `lordInfo` at each call.
 */
#include "app/state/chat/accountExtCtrl.h"

#include "app/state/base/records.h"

PLAYER_MODULE(accountExtCtrl);

bool accountExtCtrl::getIsGM() const { return records("lordInfo")["isGM"].isTrue(); }
