// Phases that have ended one after the other while nobody looked:
//
//   for (PassedEnds passed(now); passed.take(season()["stateEndTime"].num());)
//   begin(passed.time());
//
// A saved game may be damaged, and a device's clock wrong by years. So nothing has ended more than
// a year ago, what would last longer than that ends now, and it is over when no later end follows.
// A few phases may last no time.
#pragma once

#include <cmath>
#include <limits>

class PassedEnds {
 public:
  static constexpr double kLongest = 366 * 86400;

  explicit PassedEnds(double now) : now_(now) {}
  // Whether that is the next end until now.
  bool take(double end) {
    if (!(std::fabs(end - now_) <= kLongest)) end = end < now_ ? now_ - kLongest : now_;
    if (end > now_ || end < time_) return false;
    atOnce_ = end == time_ ? atOnce_ + 1 : 0;
    time_ = end;
    return atOnce_ < kMostAtOnce;
  }
  double time() const { return time_; }  // of the one that was taken last

 private:
  static constexpr int kMostAtOnce = 4;
  double now_, time_ = -std::numeric_limits<double>::infinity();
  int atOnce_ = 0;
};
