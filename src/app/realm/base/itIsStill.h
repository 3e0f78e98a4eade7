// While an instance exists, the server time is the given one. Events that came due while the player
// was away take effect as of that time: soldiers have worked since then, and mails are dated
// accordingly.
//
//   const ItIsStill then(march->statusEndTime());
#pragma once

#include <utility>

#include "app/common/rules/playerHooks.h"
#include "app/common/rules/serviceFunctions.h"

class ItIsStill {
 public:
  explicit ItIsStill(double time)
      : before_(std::exchange(ago_, ago_ + serviceFunctions::systemTime() - time)),
        clock_(std::exchange(playerHooks().serverTime, [time] { return time; })) {}
  ~ItIsStill() {
    playerHooks().serverTime = std::move(clock_);
    ago_ = before_;
  }
  ItIsStill(const ItIsStill&) = delete;
  ItIsStill& operator=(const ItIsStill&) = delete;

  static double ago() { return ago_; }  // how many seconds ago the given time was

 private:
  static inline double ago_ = 0;
  double before_;
  Fn<double()> clock_;
};
