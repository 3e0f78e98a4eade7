// The clock that a tree of contexts runs on: the client's own, or a private one that can be paused
// and run at its own speed (g_t::schedulerCtrl).
#pragma once

#include <optional>

#include "engine/base/scheduler.h"

class ActionManager;
class schedulerCtrl;

class FlowScheduler : public Object {
 public:
  FlowScheduler(Ref<Scheduler> scheduler, Ref<ActionManager> actionManager,
                schedulerCtrl* ctrl = nullptr);
  ~FlowScheduler() override;

  // Calls the callback every `interval` seconds, or every frame for 0, until the timer is
  // destroyed.
  TimerId createTimer(Fn<void(double)> callback, double interval = 0);
  void destroyTimer(TimerId timer);
  Scheduler& getEngineScheduler() const { return *scheduler_; }
  // Runs the actions of nodes that follow this clock: node.setActionManager(…).
  ActionManager& getActionManager() const { return *actionManager_; }
  bool isUsingDirectorScheduler() const { return scheduler_ == &Scheduler::main(); }

  // Pausing only affects private clocks; the client's own keeps running.
  void pause();
  void resume();
  bool isPaused() const;
  // On the client's own clock this affects the whole client.
  void setTimeScale(double scale);
  // Nothing for a private clock whose speed was never set.
  std::optional<double> getTimeScale() const;

 private:
  Ref<Scheduler> scheduler_;
  Ref<ActionManager> actionManager_;
  Weak<schedulerCtrl> ctrl_;
};
