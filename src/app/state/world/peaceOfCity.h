// Who attacks others while his own city is protected ends its protection.
#pragma once

#include "app/state/world/marchQueue.h"

namespace peaceOfCity {

// `target` is the gMapObjTypeDef that the march is for.
bool isEndedBy(int queueType, int target);
// How long he waits then for a new one. Who is new doesn't.
double getPause();

}  // namespace peaceOfCity
