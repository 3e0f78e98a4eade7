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

// A contest in which armies earn points: its phases go on to that server time before one arrives,
// so that who was away finds each battle counted where it belongs.
struct MarchSeason {
  void (*passTo)(double time);
};
