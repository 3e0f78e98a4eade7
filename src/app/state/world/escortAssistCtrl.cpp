#include "app/state/world/escortAssistCtrl.h"

#include "app/state/base/records.h"

PLAYER_MODULE(escortAssistCtrl);

Table escortAssistCtrl::getInvitations() const { return records("escort")["invitations"].table(); }
