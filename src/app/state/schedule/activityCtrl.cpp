/*
 * Finds the countdown of a contest state in the "strongestLord" records; without a table for that
 * state there is none.
 */
#include "app/state/schedule/activityCtrl.h"

PLAYER_MODULE(activityCtrl);

std::optional<Countdown> activityCtrl::queryQueue(int activityState) const {
  const Value queue = known("queues").table().byId(activityState);
  return queue.isTable() ? std::optional<Countdown>(queue) : std::nullopt;
}
