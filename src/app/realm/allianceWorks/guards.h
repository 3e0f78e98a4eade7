// Soldiers at the alliance's buildings: they build and repair where they stand.
#pragma once

#include "app/constdef/tile.h"

void setGuards(CityTile building, double soldiers);
