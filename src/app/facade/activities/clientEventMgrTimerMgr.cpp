/*
 * Keeps one countdown per key in `queue_`, paired with the scheduler timer that erases it when its
 * time is up. The two must be dropped together, because the timer's callback holds `this` and the
 * key.
 */
#include "app/facade/activities/clientEventMgrTimerMgr.h"

#include "app/common/rules/serviceFunctions.h"

clientEventMgrTimerMgr::~clientEventMgrTimerMgr() {
  for (const auto& [key, running] : queue_) Scheduler::main().cancel(running.timer);
}

void clientEventMgrTimerMgr::addQueue(const Value& queuetype, const Value& starttime,
                                      const Value& totaltime, double lefttime) {
  std::string key = queuetype.text();
  // This also cancels the old timer: left running, it would erase the new countdown when the old
  // one's time came.
  removeQueue(key);
  // The end is stored as a point in time: at 1000 with 60 left, `finishTime` is 1060.
  EventQueue queue{
      Table{{"qtype", key},
            {"starttime", starttime},
            {"totaltime", totaltime},
            {"timerNode", Table{{"finishTime", serviceFunctions::systemTime() + lefttime}}}}};
  TimerId timer = Scheduler::main().after(lefttime, [this, key] { queue_.erase(key); });
  queue_[key] = {queue, timer};
}

void clientEventMgrTimerMgr::removeQueue(const Value& queuetype) {
  auto running = queue_.find(queuetype.text());
  if (running == queue_.end()) return;
  Scheduler::main().cancel(running->second.timer);
  queue_.erase(running);
}

std::optional<EventQueue> clientEventMgrTimerMgr::queryQueue(const Value& queuetype) const {
  auto running = queue_.find(queuetype.text());
  if (running == queue_.end()) return {};
  // The countdown may be over but still in `queue_`: the timer that removes it doesn't run while
  // the client is in the background.
  if (running->second.queue.timerNode().getRemainTime() <= 0) return {};
  return running->second.queue;
}
