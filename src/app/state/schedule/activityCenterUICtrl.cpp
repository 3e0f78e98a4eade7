/*
 * Looks up an activity's flag in the "newEvents" records, which activityShowCtrl sets and clears.
 */
#include "app/state/schedule/activityCenterUICtrl.h"

#include "app/state/base/records.h"

PLAYER_MODULE(activityCenterUICtrl);

bool activityCenterUICtrl::isHaveNewFlag(ActivityId id) const {
  return records("newEvents").byId(id).isTrue();
}
