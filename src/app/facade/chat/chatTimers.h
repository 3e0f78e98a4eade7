// The pending delayed calls of a manager, which can be cancelled together.
#pragma once

#include <vector>

#include "engine/base/scheduler.h"

class ChatTimers {
 public:
  void after(double seconds, Fn<void()> act) {
    std::erase_if(timers_, [](TimerId timer) { return !Scheduler::main().isRunning(timer); });
    timers_.push_back(Scheduler::main().after(seconds, std::move(act)));
  }
  void clear() {
    for (TimerId timer : timers_) Scheduler::main().cancel(timer);
    timers_.clear();
  }

 private:
  std::vector<TimerId> timers_;
};
