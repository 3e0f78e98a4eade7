// Timers that the frame loop runs. A timer never fires in the call that creates it, and at most
// once a frame. Those due in the same frame fire in the order of their due times, then of their
// creation; timers that run every frame come last.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/fn.h"
#include "engine/base/object.h"

// Identifies one timer for the whole run, even after it has ended. 0 means no timer.
using TimerId = std::uint64_t;

class Scheduler : public Object {
 public:
  // The frame loop's scheduler. Runs all timers for which no other scheduler is chosen.
  static Scheduler& main();

  // Calls `callback` repeatedly, first after one interval, with the seconds since its last call. An
  // interval of 0 means every frame.
  TimerId every(double seconds, Fn<void(double)> callback);
  TimerId after(double seconds, Fn<void()> callback);
  // Cancelling an ended or unknown timer is no error. A timer may cancel itself while it runs.
  void cancel(TimerId id);
  bool isRunning(TimerId id) const;

  // Advances the time by `seconds` times the time scale and runs the timers that are then due. Does
  // nothing while the scheduler is paused.
  void step(double seconds);
  double time() const { return time_; }
  // A change takes effect with the next step.
  void setTimeScale(double scale) { timeScale_ = scale; }
  double timeScale() const { return timeScale_; }
  void setPaused(bool isPaused) { isPaused_ = isPaused; }
  bool isPaused() const { return isPaused_; }
  void clear();
  int count() const { return count_; }

 private:
  struct Timer {
    Fn<void(double)> callback;
    Fn<void()> once;
    double interval = 0;
    double due = 0;
    double lastCall = 0;
    std::uint32_t generation = 1;
    bool isUsed = false;
  };
  struct Due {
    double time;
    std::uint64_t order;
    TimerId id;
    bool operator<(const Due& other) const {
      return time != other.time ? time > other.time : order > other.order;
    }
  };

  TimerId add(Timer timer);
  Timer* timer(TimerId id);
  void queue(TimerId id, double time);
  void forget(TimerId id);
  void fire(TimerId id);

  std::vector<Timer> timers_;
  std::vector<std::uint32_t> free_;
  std::vector<Due> queue_;  // a heap, the earliest first; cancelled timers stay until they are due
  std::vector<TimerId> frame_;  // timers that run every frame, in order
  std::vector<Due> due_;
  std::uint64_t order_ = 0;
  double time_ = 0;
  double frameSeconds_ = 0;  // the length of the current step, with the time scale applied
  double timeScale_ = 1;
  int count_ = 0;
  int dead_ = 0;  // cancelled timers that are still in the queue
  bool isPaused_ = false;
  bool isStepping_ = false;
};
