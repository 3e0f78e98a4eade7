// Timed activities open and close. Armies that have arrived before did so while they were as then.

#include "app/realm/base/rule.h"
#include "app/realm/world/marchEnd.h"
#include "app/realm/world/marches.h"
#include "app/state/schedule/activityShowCtrl.h"

static const FeatureEntry<MarchSeason> season({[](double time) {
  module<activityShowCtrl>().follow(time);
}});

static const FeatureEntry<Clockwork> schedule({[](double, double now) {
  marches::advance(now);
  module<activityShowCtrl>().follow(now);
}});
