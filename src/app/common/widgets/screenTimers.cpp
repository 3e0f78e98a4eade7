/*
 * Starts timers and registers those on the main scheduler with the timer manager under their
 * owner. The repeating ones all end in `VornDCreateTimerCustomEx`, which decides whether a timer
 * starts at all. The variants that take a scheduler don't register anything, which is why their
 * caller must keep the id.
 */
#include "app/common/widgets/screenTimers.h"

namespace {

constexpr double kSecond = 1, kEveryFrame = 0;

}  // namespace

TimerId VorndCreateTimer(const TimerOwner& target, TimerCall call, bool perFrame) {
  return VornDCreateTimerEx(target, std::move(call), perFrame ? kEveryFrame : kSecond);
}

TimerId VornDCreateTimerEx(const TimerOwner& target, TimerCall call, std::optional<double> time) {
  TimerId timer = VornDCreateTimerCustomEx(Scheduler::main(), target, std::move(call), time);
  // 0 means that no timer was started, so there is nothing to register.
  if (timer) VornDManagerAddTimer(target, timer);
  return timer;
}

TimerId VornDCreateDelayTimer(const TimerOwner& target, Fn<void()> call, double delay) {
  TimerId timer = Scheduler::main().after(delay, std::move(call));
  VornDManagerAddTimer(target, timer);
  return timer;
}

TimerId VorndCreateTimerCustomDt(const TimerOwner& target, TimerCall call, double dt) {
  // A negative `dt` becomes 0 and thus runs every frame, whereas `VornDCreateTimerEx` would start
  // no timer for it.
  return VornDCreateTimerEx(target, std::move(call), std::max(dt, kEveryFrame));
}

TimerId VornDCreateTimerCustom(Scheduler& scheduler, const TimerOwner& target, TimerCall call,
                               bool perFrame) {
  return VornDCreateTimerCustomEx(scheduler, target, std::move(call),
                                  perFrame ? kEveryFrame : kSecond);
}

TimerId VornDCreateTimerCustomEx(Scheduler& scheduler, const TimerOwner&, TimerCall call,
                                 std::optional<double> time) {
  return time && *time >= 0 ? scheduler.every(*time, std::move(call)) : 0;
}

Function timerHandler(Function method, Value obj, Value data) {
  // The values are kept with the function and put before the arguments of each call: with `obj`
  // and `data` set, a call with 5 becomes `method(obj, data, 5)`.
  return [method, obj, data](const Args& given) {
    Args args;
    if (!obj.isNothing()) args.push_back(obj);
    if (!obj.isNothing() && !data.isNothing()) args.push_back(data);
    args.insert(args.end(), given.begin(), given.end());
    return method(args);
  };
}

Handle<timerLabel> VornDCreateTimerLabel(Node& textLabel) {
  if (timerLabel* known = textLabel.view<timerLabel>()) return known;
  return createView<timerLabel>(&textLabel);
}
