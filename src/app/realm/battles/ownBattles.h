// Entries that are notified of the player's battles on the world map:
//
//   const FeatureEntry<OwnBattle> points({[](const Table& target, const Mail& report) { … }});
#pragma once

#include "app/common/tables/featureEntry.h"
#include "app/state/battles/mailMgr.h"

struct OwnBattle {
  // `target` is what the marches were sent to.
  void (*fought)(const Table& target, const Mail& report);
};
