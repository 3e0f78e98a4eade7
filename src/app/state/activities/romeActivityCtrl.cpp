#include "app/state/activities/romeActivityCtrl.h"

#include "app/constdef/activityDef.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(romeActivityCtrl);

int romeActivityCtrl::activityState() const {
  return module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::ROME_ACTIVITY)
             ? gRomeActivityState::OPEN
             : gRomeActivityState::CLOSE;
}

std::optional<Countdown> romeActivityCtrl::queryQueue(int state) const {
  if (state != activityState()) return {};
  return module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::ROME_ACTIVITY);
}
