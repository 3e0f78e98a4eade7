// Holds back what follows the war's messages: it is built anew at most every two seconds, and
// whatever came meanwhile is made up for by one building afterwards.
#pragma once

#include "engine/system/clock.h"

class RefreshThrottle {
 public:
  static constexpr double MIN_TIME = 2;  // seconds

  // Whether to build now. If not, `isDue` tells when.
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
  // It has been built.
  void refreshed() {
    isDelayed_ = false;
    preClockTime_ = deviceTime();
  }
  bool isDelayed() const { return isDelayed_; }
  // For the owner's timer: whether what was held back is to be built now.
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
