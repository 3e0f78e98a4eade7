// What enemies do to the alliance's buildings.
#pragma once

#include "app/constdef/city/zym_buildDef.h"

// The one at that place loses part of its hit points, which members mend in time.
void damageBuilding(CityTile place);
