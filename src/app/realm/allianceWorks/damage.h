// What battles do to alliances' buildings.
#pragma once

#include "app/constdef/tile.h"

// The one at that place loses part of its hit points, which come back in time, and sooner where
// soldiers stand.
void damageBuilding(CityTile place);
// Another alliance's loses a quarter of its durability, which comes back likewise. The share that
// is left; at 0 it falls, and stands again after some days.
double damageForeignBuilding(CityTile place);
