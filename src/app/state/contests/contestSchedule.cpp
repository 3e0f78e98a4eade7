/*
 * Sets the activity's state only if it differs, then overwrites its end time if it has time info.
 */
#include "app/state/contests/contestSchedule.h"

#include "app/state/schedule/activityShowCtrl.h"

void scheduleContest(int activityId, int state, double end) {
  activityShowCtrl& schedule = module<activityShowCtrl>();
  if (schedule.getStateByID(activityId) != state) schedule.setState(activityId, state);
  if (auto time = schedule.getTimeInfoByID(activityId)) time->finishTime(end);
}
