// The player's deeds, for quests and contests that count them. The realm reports each deed when it
// happens:
//
//   tellDeed(PlayerDeed::Train, count);
//   const FeatureEntry<DeedListener> quests({[](PlayerDeed deed, double amount) { … }});
#pragma once

#include "app/common/tables/featureEntry.h"

// For the deeds before `Recruit`, the amount is how often they were done. From `Recruit` on, it is
// a number of soldiers, gold or resources.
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
