// What a controller forgets when the player has left his alliance, or founded a new one. What an
// alliance owns waits for him while he is in another one.
//
//   const FeatureEntry<AllianceChange> change({.founded = [] { module<allianceStore>().clear();
//   }});
#pragma once

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

struct AllianceChange {
  void (*left)() = nullptr;
  void (*founded)() = nullptr;
  Table (*getOwned)() = nullptr;  // what `founded` empties
  void (*met)() = nullptr;        // then, in an older alliance that he enters for the first time
  const char* topic = nullptr;    // under which that is kept for each alliance
};
