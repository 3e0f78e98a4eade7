// Soldiers of the player who have died in a battle.
#pragma once

#include "app/common/tables/featureEntry.h"
#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Registered by features that keep track of the fallen.
struct FallenSoldiers {
  void (*fell)(ArmyId armyId, double count);
};

inline void tellFallen(ArmyId armyId, double count) {
  if (count <= 0) return;
  for (const FallenSoldiers* listener : FeatureEntry<FallenSoldiers>::all())
    listener->fell(armyId, count);
}
