/*
 * Puts a context on a clock of its own for as long as the tab runs. The first step creates the
 * clock and a timer on the client's scheduler that feeds it; the empty event then keeps the tab
 * waiting, and `final` cancels the timer and moves the context back. FlowScheduler passes pauses
 * and speed on to the driving tab; without one, it ignores pauses and sets the speed on its
 * scheduler.
 */
#include "app/common/tabMachine/schedulerCtrl.h"

#include "app/common/tabMachine/engineTabMachine.h"
#include "app/common/tabMachine/flowScheduler.h"
#include "app/common/tabMachine/g_t.h"

const Tab& g_t::schedulerCtrlTab() {
  static const Tab tab = tabOf<::schedulerCtrl>();
  return tab;
}

Tab schedulerCtrl::steps() {
  static const Tab tab{
      {"s1", &schedulerCtrl::s1}, {"event", g_t::empty_event}, {"final", &schedulerCtrl::final}};
  return tab;
}

void schedulerCtrl::s1(const Args& args) {
  if (g_t::debug) setNickName("schedulerCtrl");
  scheduler_ = make<Scheduler>();
  actionManager_ = make<ActionManager>();
  driver_ = Scheduler::main().every(0, [this](double seconds) {
    if (isPaused_) return;
    // Scaling here slows timers and actions alike: at a scale of 0.5, a frame of 0.02 seconds
    // advances both by 0.01.
    seconds *= timeScale_.value_or(1);
    scheduler_->step(seconds);
    actionManager_->step(seconds);
  });
  target_ = args[0].object<Context>();
  if (!target_) return;
  target_->setScheduler(machine().createScheduler(scheduler_, actionManager_, this));
}

void schedulerCtrl::final() {
  // The timer's callback uses `this`, so it must not outlive the tab.
  Scheduler::main().cancel(driver_);
  // Returns to the client's own clock, even if the context had another one before.
  if (target_ && !target_->isFinalized()) {
    target_->setScheduler(machine().createSystemScheduler());
  }
  target_ = nullptr;
}

// ---- the clock as its contexts see it

FlowScheduler::FlowScheduler(Ref<Scheduler> scheduler, Ref<ActionManager> actionManager,
                             schedulerCtrl* ctrl)
    : scheduler_(std::move(scheduler)), actionManager_(std::move(actionManager)), ctrl_(ctrl) {}
FlowScheduler::~FlowScheduler() = default;

TimerId FlowScheduler::createTimer(Fn<void(double)> callback, double interval) {
  return scheduler_->every(interval, std::move(callback));
}

void FlowScheduler::destroyTimer(TimerId timer) { scheduler_->cancel(timer); }

void FlowScheduler::pause() {
  if (ctrl_) ctrl_->pause();
}
void FlowScheduler::resume() {
  if (ctrl_) ctrl_->resume();
}
bool FlowScheduler::isPaused() const { return ctrl_ && ctrl_->isPaused(); }

void FlowScheduler::setTimeScale(double scale) {
  ctrl_ ? ctrl_->setTimeScale(scale) : scheduler_->setTimeScale(scale);
}
std::optional<double> FlowScheduler::getTimeScale() const {
  return ctrl_ ? ctrl_->getTimeScale() : scheduler_->timeScale();
}
