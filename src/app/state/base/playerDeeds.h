// What the player does, for quests and contests that count it. A controller tells of a deed once
// the request that it belongs to has gone through:
//
//   tellDeed(PlayerDeed::Train, count);
//   const FeatureEntry<DeedListener> quests({[](PlayerDeed deed, double amount) { … }});
#pragma once

#include "app/common/tables/featureEntry.h"

// Counted in times, the last ones in what stands beside them.
enum class PlayerDeed {
  Train = 1,
  Research,
  Help,
  Buy,
  Donate,
  Build,
  Hunt,        // a monster of the world map
  Gather,      // food, on the world map
  Duel,        // that was won, in the arena
  Recruit,     // soldiers
  Infantry,    // soldiers
  Heal,        // soldiers
  Spend,       // gold
  GatherFood,  // food
  GatherWood,  // wood
  GatherIron,
  GatherMithril,
};

struct DeedListener {
  void (*heard)(PlayerDeed deed, double amount);
};

inline void tellDeed(PlayerDeed deed, double amount = 1) {
  for (const DeedListener* listener : FeatureEntry<DeedListener>::all())
    listener->heard(deed, amount);
}
