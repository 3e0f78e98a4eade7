// What a controller forgets when the player has left his alliance, or founded a new one.
//
//   const FeatureEntry<AllianceChange> change({.founded = [] { module<allianceStore>().clear();
//   }});
#pragma once

#include "app/common/tables/featureEntry.h"

struct AllianceChange {
  void (*left)() = nullptr;
  void (*founded)() = nullptr;
};
