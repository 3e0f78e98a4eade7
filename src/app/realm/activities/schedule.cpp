// Opens and closes the timed activities. Armies that arrived before such a change are handled
// first, so that it doesn't affect them.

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
