// What enemies do to the alliance's buildings.
#pragma once

#include "app/constdef/city/zym_buildDef.h"

// The one at that place loses part of its hit points, which come back in time, and sooner where
// soldiers stand.
void damageBuilding(CityTile place);
