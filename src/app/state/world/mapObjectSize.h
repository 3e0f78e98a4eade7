// How many tiles a thing on the world map covers each way, from its own tile on.
#pragma once

#include "app/state/world/realmMap.h"

int sizeOf(const MapObject& object);
