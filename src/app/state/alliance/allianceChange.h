// What a controller forgets when the player has left their alliance or founded a new one. What an
// alliance owns is kept while the player is in another one.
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
  void (*met)() = nullptr;        // then, when the player first joins an existing alliance
  const char* topic = nullptr;    // key under which each alliance's owned table is kept
};
