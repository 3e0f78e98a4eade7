// The player's deeds, for quests and contests that count them. A controller reports a deed once its
// request has succeeded:
//
//   tellDeed(PlayerDeed::Train, count);
//   const FeatureEntry<DeedListener> quests({[](PlayerDeed deed, double amount) { … }});
#pragma once

#include "app/common/tables/featureEntry.h"

// The amount of a deed before `Recruit` is how often it was done. From `Recruit` on, the amounts
// are soldiers, gold or resources.
enum class PlayerDeed {
  Train = 1,
  Research,
  Help,
  Buy,
  Donate,
  Build,
  Hunt,    // monsters on the world map
  Gather,  // gathering food on the world map
  Duel,    // duels won in the arena
  Recruit,
  Infantry,
  Heal,
  Spend,
  GatherFood,
  GatherWood,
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
