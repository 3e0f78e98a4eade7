// Buildings of the map with their garrisons, as sample data for the screens that show them.
#pragma once

#include "engine/base/value.h"

// Returns the building on that tile, and its object on the map; nothing if the tile is empty.
Args garrisonSample(int x, int y);
