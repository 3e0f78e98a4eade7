// Moving water on a map of tiles.
#pragma once

#include "engine/tileMap.h"

// Its water tiles glitter and flow.
void VornDAddWaterForTmx(TileMap& tileMap);
