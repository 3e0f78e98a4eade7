// The first minutes of a lord who begins in a bare city.
#include <algorithm>

#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/realm/world/freeGround.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/realmMap.h"
#include "gameTest.h"

class NewLordTest : public GameTest {
 protected:
  void SetUp() override {}
  void TearDown() override {
    GameTest::TearDown();
    keepRecords({});
  }
  void beginAnew(const char* edition) {
    keepRecords({}, true);
    play({.edition = edition});
  }
};

TEST_F(NewLordTest, SeesTheFilmAndThenWhatToBuild) {
  for (const char* edition : {"kest", "zym"}) {
    SCOPED_TRACE(edition);
    beginAnew(edition);
    EXPECT_EQ(opened(), "OpeningAnimation");
    tap("Button_skip");
    step(3);
    VornDRemoveAllPanelFromManager();
    forget();
    EXPECT_EQ(playerCity().getCastleLv(), 1);
    EXPECT_EQ(module<heroCtrl>().getHeroMgr().getAllHeros().size(), 3u);
    tap("Button_quest");
    step(2);
    EXPECT_TRUE(opened().starts_with("buildCreatePanel")) << opened();

    // What a higher castle opens stays closed, whatever he pays.
    const Building market = *playerCity().find(BUILDID::MARKET, {});
    playerCity().unlockBuildReq(market.index(), market.bid());
    step(1);
    EXPECT_EQ(market.state(), BUILD_STATE::LOCK);

    // Without wood nothing grows, but one more sawmill can be had.
    VornDRemoveAllPanelFromManager();
    forget();
    {
      const RealmActs acts;
      records("city")["stocks"].table().merge({{"1002", 300}, {"1003", 150}});
    }
    VornDSendMessage("MESSAGE_RESOURCE_UPDATE");
    EXPECT_EQ(text("Button_quest"), "New building: Sawmill");
    tap("Button_quest");
    step(2);
    EXPECT_TRUE(opened().starts_with("buildCreatePanel")) << opened();
  }
}

TEST_F(NewLordTest, IsTakenByTheAllianceThatRecommendsItself) {
  beginAnew("kest");
  tap("Button_skip");
  step(3);
  const std::vector<Args> recommended = opened("allianceRecommendView");
  ASSERT_EQ(recommended.size(), 1u);
  const CityTile home = playerCity().getCurCityPos();
  std::vector<MapObject> others = module<realmMap>().objects();
  std::erase_if(others,
                [&](const MapObject& thing) { return thing.x() == home.x && thing.y() == home.y; });
  EXPECT_TRUE(freeGround::isFree(home, gCitySize, others));

  module<allianceMgr>().reqJoinAlliance(recommended[0][0]);
  step(1);
  EXPECT_EQ(module<realmWorld>().own().minfo().aid(), recommended[0][0].num());
  // It brings its own land along, not that of another one.
  for (const TerritoryBuilding& building : module<allianceTerritoryAPI>().getBuildings()) {
    if (!building.isPlaced()) continue;
    const auto before = std::ranges::find_if(others, [&](const MapObject& thing) {
      return thing.x() == building.getPos().x && thing.y() == building.getPos().y;
    });
    ASSERT_NE(before, others.end()) << building.bid();
    EXPECT_EQ(before->aid(), recommended[0][0].num()) << building.bid();
  }
}
