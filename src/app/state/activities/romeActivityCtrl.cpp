/*
 * Answers questions about the event at two levels. Whether the event is open, and until when,
 * comes from activityShowCtrl; how the player's own alliance fares comes from the "romeActivity"
 * record. The argument's type picks the countdown: a number asks about the event, a text key about
 * the next attack.
 */
#include "app/state/activities/romeActivityCtrl.h"

#include "app/constdef/activityDef.h"
#include "app/constdef/world/romeActivityDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(romeActivityCtrl);
MODULE_OPERATION(romeActivityCtrl, getCurLevel);

Table romeActivityCtrl::getInfo() const { return records("romeActivity"); }

int romeActivityCtrl::activityState() const {
  return module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::ROME_ACTIVITY)
             ? gRomeActivityState::OPEN
             : gRomeActivityState::CLOSE;
}

std::optional<Countdown> romeActivityCtrl::queryQueue(int state) const {
  // Only the present state has a countdown, so asking for OPEN while the event is closed gives
  // nothing.
  if (state != activityState()) return {};
  return module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::ROME_ACTIVITY);
}

// ---- the player's alliance

bool romeActivityCtrl::isOpenAllianceRomeActivity() const {
  return getInfo()["isAllianceOpen"].isTrue();
}
int romeActivityCtrl::getCurLevel() const { return getInfo()["level"].integer(); }
int romeActivityCtrl::times() const { return getInfo()["times"].integer(); }

int romeActivityCtrl::state() const {
  // The running flag is checked first, because times can be above 0 both during and after the
  // event. With the flag off, times 4 means FINISH and 0 means NOT_OPEN.
  if (isOpenAllianceRomeActivity()) return gAllianceRomeActivityState::RUNNING;
  return times() > 0 ? gAllianceRomeActivityState::FINISH : gAllianceRomeActivityState::NOT_OPEN;
}

std::optional<Countdown> romeActivityCtrl::queryQueue(std::string_view key) const {
  const double next = getInfo()["nextAttackTime"].num();
  if (key != ROME_ACTIVITY_ATTACK_KEY || !isOpenAllianceRomeActivity() || next <= 0) return {};
  return Countdown(Table{{"finishTime", next}});
}
