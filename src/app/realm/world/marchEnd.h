// What an army does when it has reached its target, before it turns home, or when its rally has set
// out without it. Each feature registers an entry for its type of march. An army that has come to
// hold a place stays there, unless the entry turns it back:
//
//   const FeatureEntry<MarchEnd> hunt({moveLineTypeKillNpc, [](MarchQueue march) { … }});
#pragma once

#include "app/common/tables/featureEntry.h"
#include "app/state/world/marchQueue.h"

struct MarchEnd {
  int queueType;  // gMapMoveLineServerType
  void (*arrived)(MarchQueue march);
};

// For features that depend on where armies are, such as a contest in which armies earn points or a
// mine that they build. `passTo` is called with the server time before an army arrives or leaves,
// and at each whole multiple of `kPause`, so that after a long absence each battle and all work are
// counted at the right time.
struct MarchSeason {
  static constexpr double kPause = 600;
  void (*passTo)(double time);
};
