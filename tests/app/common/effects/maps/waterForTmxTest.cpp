/*
 * Loads a tiled map, adds moving water to it, and checks which tiles are taken out for it and that
 * more is drawn afterwards.
 */
#include "app/common/effects/maps/VornDTMXTiledMap.h"
#include "app/common/effects/maps/waterForTmx.h"
#include "clientTest.h"
#include "nullCanvas.h"

class WaterForTmxTest : public ClientTest {};

TEST_F(WaterForTmxTest, OnlyWaterTilesMove) {
  Ref<VornDTMXTiledMap> map = VornDTMXTiledMap::create("tileMaps/WorldMapCG.tmx");
  ASSERT_TRUE(map);
  map->setScale(0.15);  // the whole map is on the screen
  TileLayer& ground = *map->getLayer("tile");
  NullCanvas canvas;
  canvas.drawAll(*map);
  const int still = canvas.vertices();
  VornDAddWaterForTmx(*map);
  // 5 and 23 are water while their neighbours 4 and 24 are not, which pins both ends.
  for (auto [tile, isWater] : {std::pair(4, false), {5, true}, {23, true}, {24, false}})
    EXPECT_EQ(ground.isFiltered(tile), isWater) << tile;
  canvas.drawAll(*map);
  // The count runs on over both drawings, so an unchanged map would give exactly 2 * still.
  EXPECT_GT(canvas.vertices(), 2 * still) << "the water is drawn once more";
}

TEST_F(WaterForTmxTest, AMissingMapIsToldInTheLog) {
  EXPECT_FALSE(VornDTMXTiledMap::create("tileMaps/nowhere.tmx"));
  EXPECT_EQ(errors().size(), 1u);
}
