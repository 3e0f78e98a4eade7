#include "app/state/world/escortAssistCtrl.h"

#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"

PLAYER_MODULE(escortAssistCtrl);

Table escortAssistCtrl::getInvitations() const { return records("escort")["invitations"].table(); }

// Once the invitation is gone it has been refused, even if the answer was lost.
Request escortAssistCtrl::reqRejectAssist(long long uid) {
  return tellLoss(ask("escortAssistCtrl.reqRejectAssist", {uid})).then([uid](const Answer& answer) {
    const Table invitations = module<escortAssistCtrl>().getInvitations();
    if (answer.isLost && !invitations.byId(uid).isTable()) hideLoss();
  });
}
