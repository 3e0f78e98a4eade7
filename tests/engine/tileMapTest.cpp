/*
 * Writes a small isometric map to a file, loads it, and checks that the water pass gives its water
 * tiles a shader program and additive blending, while a map without the layer passes through
 * unchanged.
 */
#include "app/common/tileMapWater.h"
#include "clientTest.h"
#include "engine/files.h"
#include "engine/tileMap.h"

TEST_F(ClientTest, WaterFlowsOverTheWaterTilesOfAMap) {
  std::string file = folder_.path("map.tmx");
  files::write(file,
               R"(<map orientation="isometric" width="3" height="2" tilewidth="20" tileheight="10">
    <tileset firstgid="1" name="world_tile"/>
    <layer name="tile" width="3"><data encoding="csv">4,5,0,
    23,24,7</data></layer></map>)");
  Ref<TileMap> map = TileMap::create(file);
  TileLayer* tiles = map->getLayer("tile");
  ASSERT_TRUE(tiles);
  // Column 3 lies beyond the map's width of 3 and reads as 0, like an empty tile.
  EXPECT_TRUE(tiles->tileAt(1, 0) == 5 && tiles->tileAt(2, 1) == 7 && tiles->tileAt(3, 0) == 0);
  // An isometric map spans 3 + 2 half tiles each way: 5 × 10 = 50 wide and 5 × 5 = 25 high.
  EXPECT_TRUE(map->width() == 50 && map->height() == 25);
  VornDAddWaterForTmx(*map);
  ASSERT_EQ(tiles->filtered().size(), 3u);
  for (const Ref<Node>& tile : tiles->children()) {
    auto& sprite = static_cast<Sprite&>(*tile);
    bool isWater = sprite.frameName().find("_4.") == std::string::npos &&
                   sprite.frameName().find("_24.") == std::string::npos;
    EXPECT_EQ(sprite.program().get() != nullptr, isWater);
    EXPECT_EQ(sprite.blend() == Blend::Additive, isWater);
  }
  Ref<TileMap> none = TileMap::create("tileMaps/none.tmx");
  VornDAddWaterForTmx(*none);
  EXPECT_EQ(none->getLayer("tile"), nullptr);
}
