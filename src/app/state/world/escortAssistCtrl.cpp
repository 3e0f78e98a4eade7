#include "app/state/world/escortAssistCtrl.h"

#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"

PLAYER_MODULE(escortAssistCtrl);

Table escortAssistCtrl::getInvitations() const { return records("escort")["invitations"].table(); }

Request escortAssistCtrl::reqAcceptAssist(long long uid) {
  return tellLoss(ask("escortAssistCtrl.reqAcceptAssist", {uid}));
}
Request escortAssistCtrl::reqRejectAssist(long long uid) {
  return tellLoss(ask("escortAssistCtrl.reqRejectAssist", {uid}));
}
