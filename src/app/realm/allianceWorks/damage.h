// What battles do to alliances' buildings.
#pragma once

#include "app/constdef/tile.h"

// Damages the building of the player's alliance at that place. The building regains its hit points
// over time, and faster if soldiers are there.
void damageBuilding(CityTile place);
// Takes a quarter of the hit points from another alliance's building, which also regains them over
// time. At 0 the building falls, and is rebuilt after some days. Returns the share that is left.
double damageForeignBuilding(CityTile place);
