// What armies bring home from where they have worked: [{id, num}].
#pragma once

#include "app/constdef/tile.h"
#include "app/state/world/marchQueue.h"

Table pickRoses(const MarchQueue& march, double at);  // the roses picked by the server time `at`
// Digs out the treasure, and uses up the player's map to it.
Table digTreasure(CityTile tile);
