/*
 * Keeps a list of timer ids for each owner, so that one call can cancel whatever the owner still
 * has waiting. The lists hold what callers add, and a timer that has run stays listed until it is
 * removed, which the delayed calls at the end do for themselves. Listed timers are cancelled on
 * the main scheduler, so they must come from it.
 */
#include "app/common/messages/gameTimerManager.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

namespace {

struct OwnerHash {
  std::size_t operator()(const TimerOwner& o) const {
    // Equal owners have the same object and the same key, so hashing one of the two still gives
    // them equal hashes.
    return o.object ? std::hash<const void*>()(o.object) : std::hash<std::string>()(o.key);
  }
};

using TimersByOwner = std::unordered_map<TimerOwner, std::vector<TimerId>, OwnerHash>;
TimersByOwner& timersByOwner() {
  // Not freed, so the map stays usable for code that runs while statics are destroyed.
  static auto* all = new TimersByOwner;
  return *all;
}

void cancelAll(const std::vector<TimerId>& timers) {
  for (TimerId timer : timers) Scheduler::main().cancel(timer);
}

}  // namespace

void VornDManagerAddTimer(const TimerOwner& owner, TimerId timer) {
  timersByOwner()[owner].push_back(timer);
}

void VornDManagerRemoveTimer(const TimerOwner& owner, TimerId timer) {
  auto found = timersByOwner().find(owner);
  if (found == timersByOwner().end()) return;
  auto at = std::find(found->second.begin(), found->second.end(), timer);
  if (at == found->second.end()) return;
  found->second.erase(at);
  if (found->second.empty()) timersByOwner().erase(found);
  Scheduler::main().cancel(timer);
}

void VornDManagerRemoveTimerCustom(Scheduler& scheduler, const TimerOwner&, TimerId timer) {
  scheduler.cancel(timer);
}

void VornDManagerRemoveTimerByTarget(const TimerOwner& owner) {
  auto found = timersByOwner().find(owner);
  if (found == timersByOwner().end()) return;
  std::vector<TimerId> timers = std::move(found->second);
  timersByOwner().erase(found);
  cancelAll(timers);
}

void VornDManagerRemoveAllTimer() {
  TimersByOwner all;
  all.swap(timersByOwner());
  for (auto& [owner, timers] : all) cancelAll(timers);
}

bool VornDManagerFindTimerByTarget(const TimerOwner& owner) {
  auto found = timersByOwner().find(owner);
  return found != timersByOwner().end() && !found->second.empty();
}

bool VornDManagerFindTimerByTargetHandle(const TimerOwner& owner, TimerId timer) {
  auto found = timersByOwner().find(owner);
  if (found == timersByOwner().end()) return false;
  return std::find(found->second.begin(), found->second.end(), timer) != found->second.end();
}

TimerId VornDDelayCallOnce(std::string_view key, Fn<void()> function, double delay) {
  VornDManagerRemoveTimerByTarget(key);
  TimerId timer = Scheduler::main().after(delay, [key = std::string(key), function] {
    // Clears the key before the function runs: the function may start a new delayed call under the
    // same key, and a removal afterwards would cancel that one.
    VornDManagerRemoveTimerByTarget(key);
    function();
  });
  VornDManagerAddTimer(key, timer);
  return timer;
}

void VornDDelayCallOnce_new(std::string_view key, Fn<void()> function, double delay) {
  if (!VornDManagerFindTimerByTarget(key)) VornDDelayCallOnce(key, std::move(function), delay);
}
