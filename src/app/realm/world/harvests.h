// What armies bring home from where they have worked: [{id, num}].
#pragma once

#include "app/constdef/tile.h"
#include "app/state/world/marchQueue.h"

Table pickRoses(const MarchQueue& march, double at);  // until that server time
// The player's map to the treasure is used up.
Table digTreasure(CityTile tile);
