#include "app/realm/contests/phases.h"

#include <algorithm>

bool followPhases(const Phases& phases, double now) {
  for (bool hasChanged = false;; hasChanged = true) {
    const double end = phases.times["stateEndTime"].num(),
                 ownEnd = phases.times["allianceStateEndTime"].num();
    if (phases.isBattling() && ownEnd <= std::min(now, end)) {
      phases.advanceAlliance(ownEnd);
    } else if (end <= now) {
      phases.advance(end);
    } else {
      return hasChanged;
    }
  }
}
