/*
 * Runs functions later or repeatedly, and measures or blocks time. The two `delayCall` functions
 * set timers on the main scheduler and return a timer's id, whereas `scheduleInDuration` runs an
 * action on a node and returns an action's handle, so the two results have to be cancelled in
 * different ways.
 */
#include "app/common/device/delayedCalls.h"

#include <chrono>
#include <cmath>
#include <thread>

#include "engine/base/log.h"
#include "engine/scene/action.h"
#include "engine/system/clock.h"

TimerId util::delayCall(const Fn<void()>& fn, double time) {
  if (time != 0) return Scheduler::main().after(time, fn);
  fn();
  return 0;
}

TimerId util::delayCallWithArgs(std::optional<double> time, const Function& fn, const Args& args) {
  // Without a time the delay is 0.5 seconds. Unlike in `delayCall`, a time of 0 still goes through
  // the scheduler.
  return Scheduler::main().after(time.value_or(0.5), [=] { fn(args); });
}

int util::scheduleInDuration(Node& node, const Fn<void(bool, int)>& callback, double time,
                             double interval, bool preCallback) {
  // One call is enough without a positive interval, or when the interval fills the whole time.
  if (!(interval > 0) || time / interval == 1) {
    if (!preCallback) return node.run(sequence({delay(time), [=] { callback(true, 1); }}));
    callback(true, 1);
    return 0;
  }
  struct Progress : Object {
    int handle = 0, index = 0;
  };
  // The action needs its own handle to stop itself, but gets it only after `run` returns, so both
  // share this object.
  Ref<Progress> progress = make<Progress>();
  // 7 seconds at an interval of 2 give floor(3.5) = 3 calls: after 2, 4 and 6 seconds, or with
  // `preCallback` at 0, 2 and 4.
  int total = int(std::floor(time / interval));
  // The reference is weak because the node holds the action; a strong one would keep the node
  // alive through its own action.
  Action call = [=, kept = Weak<Node>(&node)] {
    int index = ++progress->index;
    // When `time` is shorter than an interval there is a single call, which isn't marked as the
    // last.
    if (index >= total && kept) kept->stopAction(progress->handle);
    callback(index == total, index);
  };
  Action wait = delay(interval);
  progress->handle =
      node.run(repeatForever(preCallback ? sequence({call, wait}) : sequence({wait, call})));
  return progress->handle;
}

double util::gettime() { return deviceTime(); }

void util::sleep(double seconds) {
  std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

void util::calRuntime(const Fn<void()>& func, const std::string& title) {
  double begin = steadyTime();
  func();
  logNote(title + " -------use time " + numberText(steadyTime() - begin));
}
