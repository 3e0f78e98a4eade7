// What a controller forgets when the player has left their alliance or founded a new one. The
// possessions of an alliance are kept while the player is in another one.
//
//   const FeatureEntry<AllianceChange> change({.founded = &emptyStore});
#pragma once

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

struct AllianceChange {
  void (*left)() = nullptr;
  void (*founded)() = nullptr;
  Table (*getOwned)() = nullptr;  // what the alliance owns; `founded` empties it
  // Called after `founded` when a player who has left an alliance joins one that they were never
  // in.
  void (*met)() = nullptr;
  const char* topic = nullptr;  // key under which each alliance's owned table is kept
};
