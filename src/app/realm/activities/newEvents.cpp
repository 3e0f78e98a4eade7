// Entries of the activity centre that the player hasn't looked at yet.
#include "app/realm/base/rule.h"
#include "app/state/schedule/activityCenterUICtrl.h"

namespace {

const Rule look(activityCenterUICtrl::sendClearNewMsg, [](ActivityId id) -> Answer {
  if (!module<activityCenterUICtrl>().isHaveNewFlag(id)) return {};
  records("newEvents").setById(id, {});
  return {"MESSAGE_UI_CLIENTEVENT_NEW_FLAG_UPDATE", {{"eid", id}}};
});

}  // namespace
