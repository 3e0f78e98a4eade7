// Which entries of the activity centre are new to the player.
#pragma once

#include "app/state/base/playerModule.h"

class activityCenterUICtrl : public PlayerModule {
 public:
  bool isHaveNewFlag(const Value& id) const;
  // MESSAGE_UI_CLIENTEVENT_NEW_FLAG_UPDATE {eid}
  Request sendClearNewMsg(const Value& id);
};
