// Starts and ends the lucky days.

#include "app/realm/base/rule.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

static const FeatureEntry<Clockwork> turns({[](double, double now) {
  module<luckyDayActivityCtrl>().follow(now);
}});
