#include <algorithm>
#include <cstdlib>

#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/facade/world/navigation.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/mails.h"
#include "app/realm/world/freeGround.h"
#include "app/realm/world/marches.h"
#include "app/scene/worldMap/worldMapView.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/world/kingdomGround.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "gameTest.h"
#include "pyramidBattle.h"

class RelocationTest : public GameTest {
 protected:
  static constexpr int kRandom = 300101, kChosen = 300102, kToAlliance = 300103;
  static CityTile home() { return playerCity().getCurCityPos(); }
  void bringArmiesHome() {
    for (const MarchQueue& march : module<kingdomMapCtrl>().kingdomMapCell.ownMarches())
      marches::turnBack(march);
    step(700);
  }
  // Drags the map, which shows where the city would be, until a free place is found and the city
  // moves.
  void findPlace(double way = 200) {
    const CityTile before = home();
    for (int i = 0; home() == before && i < 9; ++i) {
      drag(dynamic_cast<worldMapView&>(*VornDCurrentSceneShowView("worldMapView")).pane(),
           {(i % 3 - 1) * 0.75 * way, way});
      step(1);
      tap("OK");
      step(0.5);
    }
  }
  void use(int item, ReplyWay way = {}) {
    playerGoods::gain(item, 1);
    replies(way);
    ASSERT_TRUE(itemLogic::checkItemSpecial(item, 1));
    step(2);
    replies({});
  }
};

TEST_F(RelocationTest, TheCityMovesAndTheItemIsGone) {
  bringArmiesHome();
  for (int item : {kRandom, kToAlliance, kChosen}) {
    const CityTile before = home();
    const double held = module<backpackCtrl>().getItemCount(item);
    use(item);
    if (item == kChosen) findPlace();
    EXPECT_FALSE(home() == before) << item;
    EXPECT_TRUE(module<realmMap>().at(home().x, home().y)) << item;
    EXPECT_TRUE(kingdomGround::isDry(kingdomGround::own(), home(), gCitySize)) << item;
    EXPECT_EQ(module<backpackCtrl>().getItemCount(item), held) << item;
  }
}

TEST_F(RelocationTest, TheRaidersFollowTheCity) {
  bringArmiesHome();
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  use(kRandom);
  open("watchTowerSoulView", {});
  step(0.5);
  EXPECT_EQ(text("textTargetPos"),
            "X " + std::to_string(home().x) + ", Y " + std::to_string(home().y));
}

TEST_F(RelocationTest, ThePlaceThatThePlayerWasLookingAtIsKept) {
  bringArmiesHome();
  const CityTile looked{home().x + 90, home().y};
  VornDGotoWorldMapPoint(Table{{"x", looked.x}, {"y", looked.y}}, false);
  step(2);
  open("bagView");
  use(kChosen);
  EXPECT_EQ(VornDGetDisplayCenterWorldMapPoint(), looked);
}

TEST_F(RelocationTest, TheWayToTheAllianceLeadsNowhereElseAndKeepsItsItem) {
  bringArmiesHome();
  playerGoods::gain(kToAlliance, 1);
  const double held = module<backpackCtrl>().getItemCount(kToAlliance);
  const CityTile palace = *module<allianceTerritoryAPI>().getAlliancePlacePos();
  CityTile away = freeGround::near({palace.x - 150, palace.y}, gCitySize).value();
  playerCity().updateCityPos(away);
  away.x -= 20;
  module<backpackCtrl>().reqUseItem(kToAlliance, 1, Table{{"x", away.x}, {"y", away.y}});
  step(1);
  EXPECT_TRUE(reads("This isn't your alliance's land"));
  playerCity().updateCityPos({palace.x + 6, palace.y});
  module<backpackCtrl>().reqUseItem(kToAlliance, 1);
  step(1);
  EXPECT_TRUE(reads("close to the alliance already"));
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kToAlliance), held);
}

TEST_F(RelocationTest, AFarPlaceIsFoundOnTheMapOfTheKingdom) {
  bringArmiesHome();
  const CityTile before = home();
  use(kChosen);
  tap("Button_place");
  tapAt({400, 600});
  step(1);
  findPlace();
  EXPECT_GT(std::abs(home().y - before.y), 100);
}

// A player who didn't see that the city has moved would use another item.
TEST_F(RelocationTest, APlayerWhoHasMovedWithoutAnAnswerSeesTheCityInItsNewPlace) {
  bringArmiesHome();
  for (int item : {kRandom, kToAlliance}) {
    const CityTile before = home();
    open("bagView");
    use(item, {.isAnswerLost = true});
    step(29);
    EXPECT_FALSE(home() == before);
    EXPECT_FALSE(reads("No answer came.")) << item;
    EXPECT_EQ(VornDGetDisplayCenterWorldMapPoint(), home()) << item;
  }
}

// The call to a rally slides in while the order is on its way.
TEST_F(RelocationTest, ACallToARallyKeepsNobodyFromHisNewPlace) {
  bringArmiesHome();
  open("bagView");
  use(kRandom, {.seconds = 3});
  open("allianceWarJijieTip");
  step(3);
  EXPECT_EQ(VornDGetDisplayCenterWorldMapPoint(), home());
}

TEST_F(RelocationTest, APlayerWhoOpensAnotherScreenMeanwhileStaysThere) {
  bringArmiesHome();
  open("bagView");
  use(kRandom, {.isAnswerLost = true});
  VornDRemoveAllPanelFromManager();
  open("mailView", {});
  step(29);
  EXPECT_TRUE(VornDSearchPanelFromManagerByName("mailView"));
  EXPECT_FALSE(reads("No answer came."));
}

TEST_F(RelocationTest, APlayerWhoseCityStandsOutsideTheTerritoryFindsAPlaceInIt) {
  bringArmiesHome();
  const CityTile inside = home();
  playerCity().updateCityPos({inside.x - 100, inside.y});
  playerGoods::gain(kToAlliance, 1);
  open("allianceBuildView");
  step(0.5);
  tap("Button_Transfer");
  step(2);
  findPlace(60);  // the alliance's land is small
  EXPECT_LT(std::abs(home().x - inside.x), 50);
}

// Moving buildings is free now, so the deed has lost its use.
TEST_F(RelocationTest, APlayerWhoStillHasADeedForBuildingsCanExchangeIt) {
  constexpr int kDeed = 500401, kHour = 200104;
  const double hours = module<backpackCtrl>().getItemCount(kHour);
  use(kDeed);
  tap(beside("/1", "Button_exchange"));
  step(0.5);
  tap("Button_Buy");
  step(1);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kHour), hours + 1);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kDeed), 0);
}

TEST_F(RelocationTest, WithoutAnAllianceThereIsNoWayToIt) {
  module<realmWorld>().leave(module<realmWorld>().own());
  use(kToAlliance);
  EXPECT_TRUE(reads("You haven't joined an alliance."));
}

TEST_F(RelocationTest, WithoutAPalaceTheAllianceLivesAroundItsLeader) {
  bringArmiesHome();
  for (TerritoryBuilding building : module<allianceTerritoryAPI>().getBuildings())
    building.table.set("pos", {});
  const CityTile leader = *module<allianceMgr>().getLeaderPos();
  use(kToAlliance);
  EXPECT_LE(std::max(std::abs(home().x - leader.x), std::abs(home().y - leader.y)), 8);
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(),
                                 module<realmWorld>().own());
  use(kToAlliance);
  EXPECT_TRUE(reads("gathers around your own city"));
}

TEST_F(RelocationTest, NobodyMovesOnABattlefield) {
  enterPyramidBattle();
  step(1);
  for (int item : {kRandom, kChosen}) {
    open("bagView");
    use(item);
    EXPECT_TRUE(reads("Not possible on a war map.")) << item;
    EXPECT_TRUE(isShown("Button_bag")) << "no place to look for";
    step(3);
  }
}

TEST_F(RelocationTest, APlayerWhoHasArmiesOutCannotMoveTheCity) {
  const CityTile before = home();
  for (int item : {kRandom, kChosen}) {
    use(item);
    EXPECT_TRUE(reads("Call your troops home first.")) << item;
    EXPECT_TRUE(home() == before);
    EXPECT_FALSE(VornDCurrentSceneShowView("worldMapView")) << "he would look for a place in vain";
    step(4);
  }
}
