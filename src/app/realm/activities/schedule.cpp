// Opens and closes the timed activities. Armies that arrived earlier are handled first, in the
// state of that time.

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
