#include "app/state/schedule/activityCenterUICtrl.h"

#include "app/state/base/explainedRefusal.h"
#include "app/state/base/records.h"

PLAYER_MODULE(activityCenterUICtrl);

bool activityCenterUICtrl::isHaveNewFlag(ActivityId id) const {
  return records("newEvents").byId(id).isTrue();
}

Request activityCenterUICtrl::sendClearNewMsg(ActivityId id) {
  return quietly(ask("activityCenterUICtrl.sendClearNewMsg", {id}),
                 "MESSAGE_UI_CLIENTEVENT_NEW_FLAG_UPDATE", {{"eid", id}});
}
