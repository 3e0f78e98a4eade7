// The building that a condition asks for, as a panel leads there.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/city/buildingEntity.h"

struct BuildTarget {
  Value iid, index;            // of the highest of its kind; the index is its slot
  Ref<buildingEntity> entity;  // null when the player has none
  bool canBeUpgraded = false;  // from a panel, at once
  double zoom = 1;             // at which the city shows it
};
BuildTarget buildTargetOf(BuildingId bid);
