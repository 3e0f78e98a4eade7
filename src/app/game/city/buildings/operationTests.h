// What several operations of the ring ask before they open their screens.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Whether soldiers or traps stand in the city that can be promoted.
bool hasTroopsToPromote();
bool hasFullyRefinedEquipment();
// Of a gActivityTimeActivityID.
bool isActivityOpen(ActivityId activityId);
