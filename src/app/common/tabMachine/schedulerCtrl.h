// Drives a private clock for a tree of contexts.
#pragma once

#include "app/common/tabMachine/context.h"
#include "engine/scene/action.h"

// Keeps the clock's parts, its pause flag and its speed between frames. The setters only store a
// value, which the timer's callback reads when it next runs, so a change never advances the clock
// itself.
class schedulerCtrl : public Context {
 public:
  bool isPaused() const { return isPaused_; }
  void pause() { isPaused_ = true; }
  void resume() { isPaused_ = false; }
  void setTimeScale(double scale) { timeScale_ = scale; }
  std::optional<double> getTimeScale() const { return timeScale_; }

 protected:
  Tab steps() override;

 private:
  void s1(const Args& args);
  void final();

  Ref<Scheduler> scheduler_;
  Ref<ActionManager> actionManager_;
  TimerId driver_ = 0;
  Ref<Context> target_;
  bool isPaused_ = false;
  std::optional<double> timeScale_;
};
