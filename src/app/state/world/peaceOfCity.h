// A player who attacks others while their own city is protected loses the protection.
#pragma once

#include "app/state/world/marchQueue.h"

namespace peaceOfCity {

// Whether sending such a march ends the protection. `target` is a gMapObjTypeDef.
bool isEndedBy(int queueType, int target);
// The seconds from such an attack until the player can protect the city again; 0 for new players.
double getPause();

}  // namespace peaceOfCity
