#include "app/state/schedule/activityCenterUICtrl.h"

#include "app/state/base/putOff.h"

PLAYER_MODULE(activityCenterUICtrl);

bool activityCenterUICtrl::isHaveNewFlag(const Value& id) const {
  return newEvents_.byId(id).isTrue();
}

Request activityCenterUICtrl::sendClearNewMsg(const Value& id) {
  return putOff("activityCenterUICtrl.sendClearNewMsg", std::tie(id), [this](const Value& id) {
    if (!isHaveNewFlag(id)) return;
    newEvents_.setById(id, {});
    answer("MESSAGE_UI_CLIENTEVENT_NEW_FLAG_UPDATE", {{"eid", id}});
  });
}
