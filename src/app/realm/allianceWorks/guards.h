// Soldiers at the alliance's buildings, who build and repair them.
#pragma once

#include "app/constdef/tile.h"

void setGuards(CityTile building, double soldiers);
