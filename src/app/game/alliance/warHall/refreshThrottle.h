// Limits how often messages about the war make a screen rebuild itself: at most every two seconds.
// All messages in between lead to one rebuild afterwards.
#pragma once

#include "engine/system/clock.h"

class RefreshThrottle {
 public:
  static constexpr double MIN_TIME = 2;  // seconds

  // Whether to rebuild now. If not, `isDue` returns true once it is time.
  bool needRefresh() {
    if (isDelayed_) return false;
    const double now = deviceTime();
    if (now - preClockTime_ < MIN_TIME) {
      isDelayed_ = true;
      delayTime_ = MIN_TIME;
      return false;
    }
    preClockTime_ = now;
    return true;
  }
  // Call after each rebuild.
  void refreshed() {
    isDelayed_ = false;
    preClockTime_ = deviceTime();
  }
  bool isDelayed() const { return isDelayed_; }
  // For the owner's timer: whether a delayed rebuild is due now.
  bool isDue(double secondsPassed) {
    if (!isDelayed_) return false;
    delayTime_ -= secondsPassed;
    if (delayTime_ > 0) return false;
    isDelayed_ = false;
    return true;
  }

 private:
  bool isDelayed_ = false;
  double delayTime_ = 0;
  double preClockTime_ = 0;
};
