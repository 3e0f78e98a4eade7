// Moving water on the ground of a tile map.
#pragma once

class VornDTMXTiledMap;

void VornDAddWaterForTmx(VornDTMXTiledMap& tileMap);
