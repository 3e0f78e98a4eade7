/*
 * Catches up with a season by repeatedly ending whichever comes first, the alliance's battle or
 * the state, and rereads both times after each step.
 */
#include "app/realm/contests/phases.h"

#include <algorithm>

#include "app/state/base/passedEnds.h"

bool followPhases(const Phases& phases, double now) {
  PassedEnds states(now), battles(now);
  for (bool hasChanged = false;; hasChanged = true) {
    const double end = phases.times["stateEndTime"].num(),
                 ownEnd = phases.times["allianceStateEndTime"].num();
    // On a tie the battle goes first, before the state advances.
    if (phases.isBattling() && ownEnd <= std::min(now, end) && battles.take(ownEnd)) {
      phases.advanceAlliance(battles.time());
    } else if (states.take(end)) {
      phases.advance(states.time());
    } else {
      return hasChanged;
    }
  }
}
