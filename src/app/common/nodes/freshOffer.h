// An offer that has taken the place of another under the player's finger. Taps that go on just then
// aren't meant for it, nor are those that follow them as quickly.
#pragma once

#include <optional>

#include "engine/base/scheduler.h"

class FreshOffer {
 public:
  void hasCome() { unseenSince_ = Scheduler::main().time(); }
  // Whether the tap that is heard now is meant for it.
  bool isMeant() {
    constexpr double kUnseen = 1;  // seconds
    if (!unseenSince_ || Scheduler::main().time() - *unseenSince_ >= kUnseen) return true;
    hasCome();
    return false;
  }

 private:
  std::optional<double> unseenSince_;
};
