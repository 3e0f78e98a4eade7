/*
 * Keeps the waiting tasks sorted by ascending priority and runs the one at the back as the
 * sub-context t1. Adding a task and opening the queue both try to start one through takeNext(),
 * which gives nothing while the queue is closed or a t1 is running. When t1 ends, t2 reads the
 * number it may have left in delayTaskTime, waits that long as t3, and goOn() takes the next task.
 */
#include "app/common/tabMachine/tabQueue.h"

#include <algorithm>

#include "app/common/tabMachine/g_t.h"
#include "engine/base/error.h"

namespace {

const Key kTask("t1"), kDelayTaskTime("delayTaskTime");

double priorityOf(const Tab& task) {
  Value priority = task["priority"];
  if (!priority.isNumber()) throw Error("a queued task needs a number as its priority");
  return priority.num();
}

Tab merged(const Tab& task, const Tab& old) {
  Value merge = task["merge"];
  if (!merge.isFunction()) throw Error("a task that merges needs its merge function");
  return Tab(merge.call({task, old}));
}

}  // namespace

Tab tabQueue::steps() {
  static const Tab tab{{"s1", g_t::empty_fun},
                       {"t2", &tabQueue::t2},
                       {"t4", &tabQueue::goOn},
                       {"event", g_t::empty_event}};
  return tab;
}

// A duplicate is sought by tag among the waiting tasks. If the old and the resulting task have
// equal priorities, the new one takes over the old place in the line; otherwise the old one is
// erased and insert() finds a place for the new priority.
void tabQueue::add(Tab task) {
  const int action = task["duplicateAction"].integer(NONE);
  bool isPlaced = false;
  if (action != NONE) {
    auto old = std::find_if(waiting_.begin(), waiting_.end(), [&](const Tab& waiting) {
      return waiting["duplicateTag"] == task["duplicateTag"];
    });
    if (old != waiting_.end()) {
      if (action == IGNORE) return;
      if (action == MERGE) task = merged(task, *old);
      isPlaced = priorityOf(task) == priorityOf(*old);
      if (isPlaced) {
        *old = task;
      } else {
        waiting_.erase(old);
      }
    }
  }
  if (!isPlaced) insert(task);
  startNext();
}

void tabQueue::insert(const Tab& task) {
  // The new task goes in front of those with equal priority and so runs after them: adding a
  // second 5 to 1, 5 gives 1, new 5, old 5, with the old 5 at the back.
  auto place = std::find_if(waiting_.begin(), waiting_.end(), [&](const Tab& waiting) {
    return priorityOf(waiting) >= priorityOf(task);
  });
  waiting_.insert(place, task);
}

void tabQueue::addNow(const Tab& task) {
  // Clears the number left by an earlier task, or a task without output would repeat that pause.
  v.set(kDelayTaskTime, {});
  call(task, kTask, {kDelayTaskTime});
}

Tab tabQueue::takeNext() {
  if (!isOpen_ || waiting_.empty() || hasSub(kTask)) return {};
  Tab task = std::move(waiting_.back());
  waiting_.pop_back();
  return task;
}

void tabQueue::startNext() {
  if (Tab task = takeNext()) addNow(task);
}

void tabQueue::goOn() {
  Tab task = takeNext();
  if (!task) return;
  v.set(kDelayTaskTime, {});
  thenCall(task, kTask, {kDelayTaskTime});
}

void tabQueue::t2() {
  // After addNow() several tasks can be running under this name; the last one to end goes on.
  if (hasSub(kTask)) return;
  const double pause = v[kDelayTaskTime].num();
  if (pause > 0) return thenCall(g_t::delay(pause), "t3");
  goOn();
}

void tabQueue::removeAllByTag(const Value& tag) {
  removeByFilter([&](const Tab& task) { return task["duplicateTag"] == tag; });
}

void tabQueue::removeByFilter(const Fn<bool(const Tab&)>& filter) {
  std::erase_if(waiting_, [&](const Tab& task) { return filter(task); });
}

bool tabQueue::hasTaskByFilter(const Fn<bool(const Tab&)>& filter) const {
  return std::any_of(waiting_.begin(), waiting_.end(),
                     [&](const Tab& task) { return filter(task); });
}

Ref<Context> tabQueue::getCurTasks() const { return getSub(kTask); }

void tabQueue::openQueue() {
  if (std::exchange(isOpen_, true)) return;
  startNext();
}
