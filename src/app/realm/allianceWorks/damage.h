// What battles do to alliances' buildings.
#pragma once

#include "app/constdef/tile.h"

// Damages the alliance's building at that place. It regains its hit points over time, and faster
// with soldiers there.
void damageBuilding(CityTile place);
// Takes a quarter of the hit points from another alliance's building, which recovers likewise. At 0
// the building falls, and is rebuilt after some days.
void damageForeignBuilding(CityTile place);
