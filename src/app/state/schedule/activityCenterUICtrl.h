// Which entries of the activity centre are new to the player.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class activityCenterUICtrl : public PlayerModule {
 public:
  bool isHaveNewFlag(ActivityId id) const;
  // MESSAGE_UI_CLIENTEVENT_NEW_FLAG_UPDATE {eid}
  static constexpr Note<void(ActivityId id)> sendClearNewMsg{
      "activityCenterUICtrl.sendClearNewMsg"};
};
