// Timers that end when their owner leaves the screen.
#pragma once

#include <optional>

#include "app/common/messages/gameTimerManager.h"
#include "app/common/widgets/timerLabel.h"

using TimerCall = Fn<void(double seconds)>;  // the seconds since its last call

// Every second, or every frame.
TimerId VorndCreateTimer(const TimerOwner& target, TimerCall updateTimeCall, bool perFrame = false);
// Every `time` seconds, 0 is every frame. Without a time, or below 0, there is no timer: 0.
TimerId VornDCreateTimerEx(const TimerOwner& target, TimerCall updateTimeCall,
                           std::optional<double> time = {});
TimerId VornDCreateDelayTimer(const TimerOwner& target, Fn<void()> timeCall, double delay);
TimerId VorndCreateTimerCustomDt(const TimerOwner& target, TimerCall updateTimeCall, double dt);
// The same on another clock. The caller ends these timers.
TimerId VornDCreateTimerCustom(Scheduler& customScheduler, const TimerOwner& target,
                               TimerCall updateTimeCall, bool perFrame = false);
TimerId VornDCreateTimerCustomEx(Scheduler& customScheduler, const TimerOwner& target,
                                 TimerCall updateTimeCall, std::optional<double> time = {});

// A function that calls `method(obj, data, …)`, without an `obj` or `data` that is nothing.
Function timerHandler(Function method, Value obj = {}, Value data = {});

// Gives a label the class timerLabel; one that has it already keeps it.
Handle<timerLabel> VornDCreateTimerLabel(Node& textLabel);
