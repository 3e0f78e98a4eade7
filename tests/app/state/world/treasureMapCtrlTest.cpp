/*
 * Checks the direction that a treasure map tells against the coordinates, and that maps expire
 * separately.
 */
#include "app/realm/shared/goods.h"
#include "app/state/city/cityBase.h"
#include "app/state/world/treasureMapCtrl.h"
#include "realmTest.h"

namespace {

using TreasureMapCtrlTest = RealmTest;

// A treasure map shows the treasure in the same direction from the city as the world map.
TEST_F(TreasureMapCtrlTest, TellsTheDirectionAsTheMapShowsIt) {
  auto& maps = module<treasureMapCtrl>();
  maps.sendTreasureMapByRange(1, 3);
  const CityTile city = playerCity().getCurCityPos();
  for (int page : {1, 2, 3}) {
    const TreasureMap map = *maps.getTreasureMapDataByIndex(page);
    const int dx = map.x() - city.x, dy = map.y() - city.y, type = map.treasureMapType();
    // On the slanted map both axes run downwards. With dx -3 and dy -5 the sum is negative, so
    // above, and dx is greater, so to the right: type 1 or 2.
    EXPECT_EQ(type <= 4, dx + dy < 0) << "above";
    EXPECT_EQ(type <= 2 || type >= 7, dx > dy) << "to the right";
  }
}

TEST_F(TreasureMapCtrlTest, ALookAtOneMapDoesntLetTheOthersExpireWithIt) {
  constexpr int kMap = 802611;
  playerGoods::gain(kMap, 2);
  auto& maps = module<treasureMapCtrl>();
  maps.sendTreasureMapByRange(1, 10);
  // The neighbouring maps must differ by over a day.
  EXPECT_GT(maps.getTreasureMapDataByIndex(5)->disappearLeftTime(),
            maps.getTreasureMapDataByIndex(4)->disappearLeftTime() + 86400);
}

}  // namespace
