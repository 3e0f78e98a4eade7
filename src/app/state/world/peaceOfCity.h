// A player who attacks others while their own city is protected loses the protection.
#pragma once

#include "app/state/world/marchQueue.h"

namespace peaceOfCity {

// `target` is the gMapObjTypeDef that the march is for.
bool isEndedBy(int queueType, int target);
// The seconds until such a player can protect the city again; 0 for new players.
double getPause();

}  // namespace peaceOfCity
