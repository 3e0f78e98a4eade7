// Records which timers belong to an owner, so that all of them can be cancelled together.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/scheduler.h"

// The owner of a timer: a screen or node, or a text for calls that outlive the screen.
struct TimerOwner {
  TimerOwner(const Object* object) : object(object) {}
  TimerOwner(std::string_view key) : key(key) {}
  TimerOwner(const std::string& key) : key(key) {}
  TimerOwner(const char* key) : key(key) {}
  const Object* object = nullptr;
  std::string key;
  friend bool operator==(const TimerOwner&, const TimerOwner&) = default;
};

void VornDManagerAddTimer(const TimerOwner& owner, TimerId timer);
// Cancels the timer if it belongs to the owner.
void VornDManagerRemoveTimer(const TimerOwner& owner, TimerId timer);
void VornDManagerRemoveTimerCustom(Scheduler& scheduler, const TimerOwner& owner, TimerId timer);
void VornDManagerRemoveTimerByTarget(const TimerOwner& owner);
void VornDManagerRemoveAllTimer();
bool VornDManagerFindTimerByTarget(const TimerOwner& owner);
bool VornDManagerFindTimerByTargetHandle(const TimerOwner& owner, TimerId timer);

// Runs the function after the delay. Another call with the same key during the delay replaces the
// function that waits.
TimerId VornDDelayCallOnce(std::string_view key, Fn<void()> function, double delay = 0.001);
// Like VornDDelayCallOnce, but a call that still waits under the key stays, and the new one is
// dropped.
void VornDDelayCallOnce_new(std::string_view key, Fn<void()> function, double delay = 0.001);
