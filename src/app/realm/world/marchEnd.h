// What an army does where it arrives, before it turns home, as later rooms decide it. One that has
// come to hold a place stays there, unless it is turned back:
//
//   const FeatureEntry<MarchEnd> hunt({moveLineTypeKillNpc, [](MarchQueue march) { … }});
#pragma once

#include "app/common/tables/featureEntry.h"
#include "app/state/world/marchQueue.h"

struct MarchEnd {
  int queueType;  // gMapMoveLineServerType
  void (*arrived)(MarchQueue march);
};

// What depends on where armies stand, such as a contest in which they earn points or a mine that
// they build: it goes on to that server time before one arrives or leaves, and to each whole
// multiple of the pause, so that who was away finds each battle and all work counted where they
// belong.
struct MarchSeason {
  static constexpr double kPause = 600;
  void (*passTo)(double time);
};
