#include "app/state/world/escortAssistCtrl.h"

#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"

PLAYER_MODULE(escortAssistCtrl);

Table escortAssistCtrl::getInvitations() const { return records("escort")["invitations"].table(); }

Request escortAssistCtrl::reqAcceptAssist(long long uid) {
  return tellLoss(ask("escortAssistCtrl.reqAcceptAssist", {uid}));
}
// Who no longer sees the invitation has refused it.
Request escortAssistCtrl::reqRejectAssist(long long uid) {
  return tellLoss(ask("escortAssistCtrl.reqRejectAssist", {uid})).then([uid](const Answer& answer) {
    const Table invitations = module<escortAssistCtrl>().getInvitations();
    if (answer.isLost && !invitations.byId(uid).isTable()) hideLoss();
  });
}
