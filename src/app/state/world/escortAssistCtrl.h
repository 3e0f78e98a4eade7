// Invitations from other players to help escort their carts. The watch tower lists them among the
// marches.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class escortAssistCtrl : public PlayerModule {
 public:
  // Invitations by the inviter's uid, each with the fields of a march.
  Table getInvitations() const;

  // Answered by MESSAGE_SERVER_ESCORT_WATCHTOWER_INVITE_ACCEPTED {data = {uid}}. The invitation
  // stays until an army sets out or its time is over; only an army that sets out counts towards the
  // day's limit.
  static constexpr Order<void(PlayerId uid)> reqAcceptAssist{"escortAssistCtrl.reqAcceptAssist"};
  static constexpr Order<void(PlayerId uid)> reqRejectAssist{"escortAssistCtrl.reqRejectAssist"};
};
