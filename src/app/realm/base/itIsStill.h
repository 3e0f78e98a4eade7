// While one lives, it is that server time. What happens while nobody looks happens when it was due:
// soldiers have worked since then, and mails tell of it.
//
//   const ItIsStill then(march->statusEndTime());
#pragma once

#include <utility>

#include "app/common/rules/playerHooks.h"

class ItIsStill {
 public:
  explicit ItIsStill(double time)
      : clock_(std::exchange(playerHooks().serverTime, [time] { return time; })) {}
  ~ItIsStill() { playerHooks().serverTime = std::move(clock_); }
  ItIsStill(const ItIsStill&) = delete;
  ItIsStill& operator=(const ItIsStill&) = delete;

 private:
  Fn<double()> clock_;
};
