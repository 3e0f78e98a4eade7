// What items hurry or call back: works, and armies on their way.
#pragma once

#include <algorithm>

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

// The room of such things tells when one ends.
struct HurriedThing {
  double (*end)(const Value& extra);  // 0 unless `extra`, as sent with an item, names one of them
};

// As it stands now. Later than the player saw it, the next has begun in its place.
inline double endOfHurried(const Value& extra) {
  double end = 0;
  for (const HurriedThing* thing : FeatureEntry<HurriedThing>::all())
    end = std::max(end, thing->end(extra));
  return end;
}
