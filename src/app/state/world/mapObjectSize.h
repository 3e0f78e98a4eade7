// How many tiles an object on the world map covers in each direction, starting from its own tile.
#pragma once

#include "app/state/world/realmMap.h"

int sizeOf(const MapObject& object);
