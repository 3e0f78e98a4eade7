// What items can speed up or call back: queued work, and armies on their way.
#pragma once

#include <algorithm>

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

// Registered by each controller of queues or marches that items can speed up.
struct HurriedThing {
  // Returns when the queue or march that `extra` names will end, or 0 if another controller has it.
  // `extra` is the value that is sent when an item is used.
  double (*end)(const Value& extra);
  // How many jobs of the kind that `extra` names have ended.
  double (*countEnded)(const Value& extra) = nullptr;
};

// When the thing that `extra` names will end. A later end than the player saw means that another
// job or march has begun in its place.
inline double endOfHurried(const Value& extra) {
  double end = 0;
  for (const HurriedThing* thing : FeatureEntry<HurriedThing>::all())
    end = std::max(end, thing->end(extra));
  return end;
}

inline double endedBefore(const Value& extra) {
  double ended = 0;
  for (const HurriedThing* thing : FeatureEntry<HurriedThing>::all())
    if (thing->countEnded) ended += thing->countEnded(extra);
  return ended;
}
