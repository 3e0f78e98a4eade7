// Buildings of the map with their garrisons, as samples of the screens that show them.
#pragma once

#include "engine/base/value.h"

// What stands on that tile, and its object on the map.
Args garrisonSample(int x, int y);
