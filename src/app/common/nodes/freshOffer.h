// Recognises taps that were meant for the previous offer, when a new one has just appeared under
// the player's finger: taps within a second of the change. Each such tap restarts that second.
#pragma once

#include <optional>

#include "engine/base/scheduler.h"

class FreshOffer {
 public:
  void hasCome() { unseenSince_ = Scheduler::main().time(); }
  // Whether the current tap is meant for this offer.
  bool isMeant() {
    constexpr double kUnseen = 1;  // seconds
    if (!unseenSince_ || Scheduler::main().time() - *unseenSince_ >= kUnseen) return true;
    hasCome();
    return false;
  }

 private:
  std::optional<double> unseenSince_;
};
