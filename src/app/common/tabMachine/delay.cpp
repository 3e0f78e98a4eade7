/*
 * Provides small ready-made tabs: a timed wait, a wait for a number of updates, and one with
 * nothing but an empty event handler. The timed wait is a class because it owns a timer, which has
 * to be cancelled when the context ends and made anew when its clock changes. The frame counter
 * needs no class and keeps its state in the context's `v`. Each tab is built on first use and then
 * shared.
 */
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/flowScheduler.h"
#include "app/common/tabMachine/g_t.h"

bool g_t::debug = false;

namespace {

class Delay : public Context {
 protected:
  ~Delay() override { cancel(); }  // `final` doesn't run if the caller has replaced it

  Tab steps() override {
    static const Tab tab{
        {"s1", &Delay::s1}, {"event", g_t::empty_event}, {"final", &Delay::cancel}};
    return tab;
  }

  // Restarts the wait, even if the clock is the same.
  void setScheduler(const Ref<FlowScheduler>& scheduler) override {
    const bool isWaiting = timer_ != 0;
    // The timer belongs to the old clock, so it goes before the switch. The wait begins again in
    // full: 3 seconds into a wait of 5, another 5 follow.
    cancel();
    Context::setScheduler(scheduler);
    if (isWaiting) wait();
  }

 private:
  void s1(const Args& args) {
    if (g_t::debug) setNickName("delay");
    if (args[0].isNothing()) return thenStop();
    seconds_ = args[0].num();
    wait();
  }
  void wait() {
    timer_ = getScheduler().getEngineScheduler().after(seconds_, [this] {
      // Cleared before stop(), whose `final` calls cancel(); that would otherwise destroy the
      // timer that is just firing.
      timer_ = 0;
      stop();
    });
  }
  void cancel() {
    // The exchange makes a second call harmless, as both `final` and the destructor come here.
    if (timer_) getScheduler().destroyTimer(std::exchange(timer_, 0));
  }

  double seconds_ = 0;
  TimerId timer_ = 0;
};

}  // namespace

const Tab& g_t::delayTab() {
  static const Tab tab = tabOf<Delay>();
  return tab;
}

const Tab& g_t::skipFramesTab() {
  static const Tab tab{{"s1",
                        [](Context& c, const Args& args) {
                          if (g_t::debug) c.setNickName("skipFrames");
                          c.v.set("left", args[0]);
                        }},
                       {"s1_update", [](Context& c) {
                          // Counts down before the test: 3 gives 2, 1, 0 and ends at the third
                          // update, while 0 ends at the first.
                          double left = c.v["left"].num() - 1;
                          c.v.set("left", left);
                          if (left <= 0) c.thenStop();
                        }}};
  return tab;
}

const Tab& g_t::errorTab() {
  static const Tab tab{{"event", g_t::empty_event}};
  return tab;
}
