// Timed activities open and close.

#include "app/realm/base/rule.h"
#include "app/state/schedule/activityShowCtrl.h"

static const FeatureEntry<Clockwork> schedule({[](double, double now) {
  module<activityShowCtrl>().follow(now);
}});
