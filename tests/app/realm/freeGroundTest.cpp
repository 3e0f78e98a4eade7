/*
 * Asks 300 times for free ground of 2 by 2 tiles and checks that it overlaps none of the alliance
 * buildings that stand on the map.
 */
#include "app/realm/world/freeGround.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/world/worldMapDefine.h"
#include "realmTest.h"

class FreeGroundTest : public RealmTest {};

// Some buildings cover more than their own tile.
TEST_F(FreeGroundTest, NothingIsPutOnTheAlliancesBuildings) {
  constexpr int kSize = 2, kTimes = 300;
  const allianceTerritoryAPI& territory = module<allianceTerritoryAPI>();
  for (int i = 0; i < kTimes; ++i) {
    const auto tile = freeGround::nearPalace(kSize);
    ASSERT_TRUE(tile);
    for (const TerritoryBuilding& building : territory.getBuildings()) {
      if (!building.isPlaced()) continue;
      const CityTile at = building.getPos();
      const int its = worldMapDefine::getAllianceBuildInfo(building.bid())["size"].integer();
      // Two squares are apart if one ends where the other begins, or before, on either axis.
      // Ground at x = 10 covers 10 and 11, so a building at 12 is beside it.
      const bool isBeside = tile->x + kSize <= at.x || at.x + its <= tile->x ||
                            tile->y + kSize <= at.y || at.y + its <= tile->y;
      ASSERT_TRUE(isBeside) << tile->x << " " << tile->y << " on " << building.bid();
    }
  }
}
