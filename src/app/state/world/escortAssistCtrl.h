// Players who ask the player to escort their carts with them. The watch tower lists them among the
// marches.
#pragma once

#include "app/state/base/playerModule.h"

class escortAssistCtrl : public PlayerModule {
 public:
  // Invitations by the inviter's uid, each with the fields of a march.
  Table getInvitations() const;

  // Answered by MESSAGE_SERVER_ESCORT_WATCHTOWER_INVITE_ACCEPTED {data = {uid}}. The invitation
  // stays until an army sets out or its time is over; only then is the day's escort spent.
  Request reqAcceptAssist(long long uid);
  Request reqRejectAssist(long long uid);
};
