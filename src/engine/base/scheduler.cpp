#include "engine/base/scheduler.h"

#include <algorithm>

#include "engine/base/error.h"

namespace {

// Allows for rounding errors: sixty frames of 1/60 s must reach 1 s.
constexpr double kTolerance = 1e-6;

constexpr int kGenerationBits = 32;

// Counts the timers of all schedulers, so that no two of them share an id.
std::uint32_t lastGeneration = 0;

std::uint32_t slotOf(TimerId id) { return std::uint32_t(id >> kGenerationBits) - 1; }

}  // namespace

Scheduler& Scheduler::main() {
  static auto* scheduler = new Ref<Scheduler>(new Scheduler);
  return **scheduler;
}

TimerId Scheduler::every(double seconds, Fn<void(double)> callback) {
  Timer timer;
  timer.callback = std::move(callback);
  timer.interval = std::max(0.0, seconds);
  return add(std::move(timer));
}

TimerId Scheduler::after(double seconds, Fn<void()> callback) {
  Timer timer;
  timer.once = std::move(callback);
  timer.interval = std::max(0.0, seconds);
  return add(std::move(timer));
}

TimerId Scheduler::add(Timer timer) {
  std::uint32_t slot;
  if (free_.empty()) {
    slot = std::uint32_t(timers_.size());
    timers_.emplace_back();
  } else {
    slot = free_.back();
    free_.pop_back();
  }
  timer.generation = ++lastGeneration;
  timer.isUsed = true;
  timer.due = time_ + timer.interval;
  timer.lastCall = time_;
  bool isEveryFrame = timer.callback && timer.interval == 0;
  TimerId id = (TimerId(slot) + 1) << kGenerationBits | timer.generation;
  double due = timer.due;
  timers_[slot] = std::move(timer);
  ++count_;
  if (isEveryFrame) {
    frame_.push_back(id);
  } else {
    queue(id, due);
  }
  return id;
}

Scheduler::Timer* Scheduler::timer(TimerId id) {
  std::uint32_t slot = slotOf(id);
  if (!id || slot >= timers_.size()) return nullptr;
  Timer& t = timers_[slot];
  return t.isUsed && t.generation == std::uint32_t(id) ? &t : nullptr;
}

bool Scheduler::isRunning(TimerId id) const { return const_cast<Scheduler*>(this)->timer(id); }

void Scheduler::queue(TimerId id, double time) {
  queue_.push_back({time, ++order_, id});
  std::push_heap(queue_.begin(), queue_.end());
}

void Scheduler::forget(TimerId id) {
  Timer* t = timer(id);
  Timer ended = std::move(*t);  // freed last: destroying its callback may cancel other timers
  *t = Timer();
  free_.push_back(slotOf(id));
  --count_;
}

void Scheduler::cancel(TimerId id) {
  Timer* t = timer(id);
  if (!t) return;
  bool isQueued = t->once || t->interval > 0;
  forget(id);
  if (!isQueued) return;
  // Removes cancelled timers once they fill half of the queue. Otherwise long timers that are
  // cancelled and started again and again would pile up in it.
  if (++dead_ < 64 || dead_ * 2 < int(queue_.size())) return;
  std::erase_if(queue_, [this](const Due& d) { return !timer(d.id); });
  std::make_heap(queue_.begin(), queue_.end());
  dead_ = 0;
}

void Scheduler::fire(TimerId id) {
  Timer* t = timer(id);
  if (!t) return;
  if (t->once) {
    Fn<void()> once = std::move(t->once);
    forget(id);
    guarded([&] { once(); });
    return;
  }
  // Timers that run each frame get the length of the frame as it is: the difference between two
  // values of `time_` has rounding errors, which grow the longer the client runs.
  double elapsed = frameSeconds_;
  if (t->interval > 0) {
    elapsed = time_ - std::exchange(t->lastCall, time_);
    // The timer advances by whole intervals, so that a clock doesn't drift. Intervals that were
    // missed in a long frame are dropped.
    t->due = std::max(t->due + t->interval, time_);
    queue(id, t->due);
  }
  Fn<void(double)> callback = t->callback;
  guarded([&] { callback(elapsed); });
}

void Scheduler::step(double seconds) {
  if (isPaused_ || isStepping_) return;
  Ref<Scheduler> alive(this);
  isStepping_ = true;
  frameSeconds_ = seconds * timeScale_;
  time_ += frameSeconds_;

  // A timer that a callback adds waits for the next step, whatever its delay.
  const std::size_t frameCount = frame_.size();
  due_.clear();
  while (!queue_.empty() && queue_.front().time <= time_ + kTolerance) {
    due_.push_back(queue_.front());
    std::pop_heap(queue_.begin(), queue_.end());
    queue_.pop_back();
  }
  for (std::size_t i = 0; i < due_.size(); ++i) fire(due_[i].id);

  for (std::size_t i = 0; i < frameCount; ++i) fire(frame_[i]);
  std::erase_if(frame_, [this](TimerId id) { return !timer(id); });
  isStepping_ = false;
}

void Scheduler::clear() {
  for (std::uint32_t slot = 0; slot < timers_.size(); ++slot) {
    if (timers_[slot].isUsed)
      forget((TimerId(slot) + 1) << kGenerationBits | timers_[slot].generation);
  }
  queue_.clear();
  dead_ = 0;
  if (!isStepping_) frame_.clear();
}
