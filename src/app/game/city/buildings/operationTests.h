// Conditions that some operations of `buildTipPanel` check before they open their screens.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Whether there are soldiers or traps in the city that can be promoted.
bool hasTroopsToPromote();
bool hasFullyRefinedEquipment();
// `activityId` is a gActivityTimeActivityID.
bool isActivityOpen(ActivityId activityId);
