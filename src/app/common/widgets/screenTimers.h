// Timers that end when their owner, a baseView, leaves the screen. For any other owner, the caller
// must end them (gameTimerManager.h).
#pragma once

#include <optional>

#include "app/common/messages/gameTimerManager.h"
#include "app/common/widgets/timerLabel.h"

using TimerCall = Fn<void(double seconds)>;  // gets the seconds since its last call

// Calls `updateTimeCall` every second or, with `perFrame`, every frame.
TimerId VorndCreateTimer(const TimerOwner& target, TimerCall updateTimeCall, bool perFrame = false);
// Calls `updateTimeCall` every `time` seconds, or every frame if `time` is 0. If `time` is missing
// or negative, starts no timer and returns 0.
TimerId VornDCreateTimerEx(const TimerOwner& target, TimerCall updateTimeCall,
                           std::optional<double> time = {});
TimerId VornDCreateDelayTimer(const TimerOwner& target, Fn<void()> timeCall, double delay);
TimerId VorndCreateTimerCustomDt(const TimerOwner& target, TimerCall updateTimeCall, double dt);
// Like VorndCreateTimer and VornDCreateTimerEx, but on another scheduler. The caller must end these
// timers.
TimerId VornDCreateTimerCustom(Scheduler& customScheduler, const TimerOwner& target,
                               TimerCall updateTimeCall, bool perFrame = false);
TimerId VornDCreateTimerCustomEx(Scheduler& customScheduler, const TimerOwner& target,
                                 TimerCall updateTimeCall, std::optional<double> time = {});

// Returns a function that calls `method(obj, data, …)`. Leaves out `data` if it is nothing, and
// both if `obj` is nothing.
Function timerHandler(Function method, Value obj = {}, Value data = {});

// Returns the label's timerLabel, which is attached at the first call.
Handle<timerLabel> VornDCreateTimerLabel(Node& textLabel);
