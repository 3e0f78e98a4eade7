/*
 * Turns touches on a button into repeated calls. Both flows share `tabPress`, which starts the
 * sub-flow "press" when the finger goes down, waits out the hold time and then runs `repeat`; they
 * differ only in what they pass as `repeat`. Moving too far ends the press without a call, and the
 * later release reports it as invalid. A tap shorter than the hold time causes just the closing
 * call, which is valid because "press" is still waiting.
 */
#include "app/common/widgets/longPressTabs.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/touch.h"

namespace {

constexpr double kHoldTime = 0.5;
constexpr double kSlack = 2 * TOUCH_MOVED_ERROR_VALUE;  // moving further ends the press

// Tells when the next call is due: the rate of the calls first rises and then stays constant.
class PressCurve {
 public:
  // A call is due each time the curve bend * t² + slope * t has grown by `kUnit`. With these
  // formulas it reaches 10 at t = 0.5 for every interval, so the second call comes after about
  // half a second. An interval of 0.1 gives a bend of about 12.1 and a slope of about 13.9; at 0.5
  // the bend is 0 and the rate is constant.
  explicit PressCurve(double interval) : interval_(std::max(interval, kLeast)) {
    bend_ = (kUnit / interval_ - 20) / (6.5 + interval_);
    slope_ = 20 - bend_ / 2;
  }
  bool isDue(double elapsed) {
    time_ += elapsed;
    // `mark_` begins one unit below zero, so the very first question, even with no time elapsed,
    // is answered with true.
    if (bend_ * time_ * time_ + slope_ * time_ - mark_ < kUnit) return false;
    // Moves on by one unit instead of to the current value, so that time beyond the due moment
    // counts towards the next call.
    mark_ += kUnit;
    // Changes once from the curve to a straight line. `mark_` is set to the line's present value,
    // so the next call is due exactly one interval later.
    if (time_ > kSteadyAfter && bend_ != 0) {
      bend_ = 0;
      slope_ = kUnit / interval_;
      mark_ = slope_ * time_;
    }
    return true;
  }

 private:
  static constexpr double kLeast = 0.02, kUnit = 10, kSteadyAfter = 3;
  double interval_, bend_, slope_;
  double time_ = 0, mark_ = -kUnit;
};

// Runs `repeat` while the button is held, after the first half second.
Tab tabPress(Node& btn, const PressFunction& triggerFunc, const Tab& repeat) {
  Tab press{{"s1", [](Context& c) { c.call(g_t::delay(kHoldTime), "s2"); }},
            {"s3", [repeat](Context& c) { c.call(repeat, "repeat"); }}};
  auto stopPress = [](Context& c) {
    bool isRunning = c.hasSub("press");
    c.abort("press");
    return isRunning;
  };
  auto touched = [=](Context& c, const Touch& touch) {
    if (touch.phase == TouchPhase::Began) return c.call(press, "press");
    // Any phase other than Began and Moved counts as letting go.
    if (touch.phase != TouchPhase::Moved) {
      // Ends the press before the closing call, so that no repeated call can follow it.
      const bool isHeld = stopPress(c);  // false if the press had ended earlier
      // Here the press ends without a closing call.
      if (isForLastScreen(*touch.node)) return;
      return triggerFunc(isHeld && !touch.isTaken, true);
    }
    if (std::hypot(touch.at.x - touch.begin.x, touch.at.y - touch.begin.y) > kSlack) stopPress(c);
  };
  return {{"s1",
           [button = Weak<Node>(&btn), touched](Context& c) {
             if (!button) return c.thenStop();
             // The node keeps this handler, so it holds the flow weakly and does nothing once the
             // flow is gone.
             button->onTouch([flow = Weak<Context>(&c), touched](const Touch& touch) {
               if (Ref<Context> running = flow.lock()) touched(*running, touch);
             });
           }},
          {"event", g_t::empty_event},
          {"final",
           [button = Weak<Node>(&btn)](Context&) {
             if (button) button->onTouch(g_t::empty_touch);
           }},
          {"stopLongPress", [stopPress](Context& c) { return Value(stopPress(c)); }}};
}

}  // namespace

Tab tabLongPress(Node& btn, const PressFunction& triggerFunc, double interval) {
  return tabPress(btn, triggerFunc, {{"s1", [=](Context& c) {
                                        // Made anew for each press, so each one starts slowly. It
                                        // is shared because the functions below are copied but
                                        // must advance the same curve.
                                        auto curve = std::make_shared<PressCurve>(interval);
                                        c.call({{"update",
                                                 [=](Context&, double elapsed) {
                                                   if (curve->isDue(elapsed))
                                                     triggerFunc(true, false);
                                                 }}},
                                               "held");
                                        if (curve->isDue(0)) triggerFunc(true, false);
                                      }}});
}

// Calls once as soon as the hold time is over, and from then on at the flow's own update interval.
Tab tabLongPress_Interval(Node& btn, const PressFunction& triggerFunc, double interval) {
  return tabPress(btn, triggerFunc,
                  {{"s1", [=](Context&) { triggerFunc(true, false); }},
                   {"update", [=](Context&, double) { triggerFunc(true, false); }},
                   {"updateInterval", interval}});
}
