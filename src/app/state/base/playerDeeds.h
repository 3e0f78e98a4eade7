// The player's deeds, for quests and contests that count them. A controller reports a deed once its
// request has succeeded:
//
//   tellDeed(PlayerDeed::Train, count);
//   const FeatureEntry<DeedListener> quests({[](PlayerDeed deed, double amount) { … }});
#pragma once

#include "app/common/tables/featureEntry.h"

// Counted in times and, from `Recruit` on, in the unit noted there.
enum class PlayerDeed {
  Train = 1,
  Research,
  Help,
  Buy,
  Donate,
  Build,
  Hunt,        // monsters on the world map
  Gather,      // food, on the world map
  Duel,        // duels won in the arena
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
