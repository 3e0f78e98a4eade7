// Steps through the phases that have ended, one after another, since the last look:
//
//   for (PassedEnds passed(now); passed.take(season()["stateEndTime"].num());)
//     begin(passed.time());
//
// Saved games may be damaged, and device clocks wrong by years. So an end more than a year ago
// counts as a year ago, and one more than a year ahead as now. Stops when an end is earlier than
// the last one, or when too many fall on the same moment; a few phases may take no time.
#pragma once

#include <cmath>
#include <limits>

class PassedEnds {
 public:
  static constexpr double kLongest = 366 * 86400;

  explicit PassedEnds(double now) : now_(now) {}
  // Whether `end` has passed and follows the last one taken. If so, takes it.
  bool take(double end) {
    if (!(std::fabs(end - now_) <= kLongest)) end = end < now_ ? now_ - kLongest : now_;
    if (end > now_ || end < time_) return false;
    atOnce_ = end == time_ ? atOnce_ + 1 : 0;
    time_ = end;
    return atOnce_ < kMostAtOnce;
  }
  double time() const { return time_; }  // the end that was taken last

 private:
  static constexpr int kMostAtOnce = 4;
  double now_, time_ = -std::numeric_limits<double>::infinity();
  int atOnce_ = 0;
};
