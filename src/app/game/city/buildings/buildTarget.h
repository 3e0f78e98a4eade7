// The building that a condition requires, for panels that lead the player there.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/city/buildingEntity.h"

struct BuildTarget {
  Value iid, index;            // id and slot of the highest building of its kind
  Ref<buildingEntity> entity;  // null when the player has none
  bool canBeUpgraded = false;  // the player can upgrade the building now, so a panel can offer it
  double zoom = 1;             // zoom at which the city shows the building
};
BuildTarget buildTargetOf(BuildingId bid);
