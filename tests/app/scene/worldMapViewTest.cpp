#include <array>

#include "allocations.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/worldMapDef.h"
#include "app/facade/world/mapQuestions.h"
#include "app/facade/world/navigation.h"
#include "app/realm/base/rule.h"
#include "app/realm/items/buffs.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/monsters.h"
#include "app/scene/worldMap/troopsMatrixPreview.h"
#include "app/scene/worldMap/worldMapFunction.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/scene/worldMap/worldMapView.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/hegemonRead.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/resDesRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/digging.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/treasureMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/stage.h"
#include "gameTest.h"
#include "nullCanvas.h"
#include "pyramidBattle.h"

namespace {

constexpr int kOwnX = 388, kOwnY = 402;

Table jumpTo(int x, int y, double zoom = 0.9, bool isSelected = true) {
  return {{"tilePoint", Table{{"x", x}, {"y", y}}},
          {"isSelected", isSelected},
          {"toMapScaleData", Table{{"toScale", zoom}}}};
}

}  // namespace

class WorldMapTest : public ClientTest {
 protected:
  worldMapView& openMap(const Table& jump = {}) {
    VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_MAP}, {"otherData", jump}});
    map_ = Handle<worldMapView>(
        dynamic_cast<worldMapView*>(VornDCurrentSceneShowView("worldMapView")));
    step(1.0 / 60);
    return *map_;
  }
  // Moves a finger over the map, a little in each frame.
  void sweep(Point from, Point way, int frames) {
    TouchDispatcher& fingers = TouchDispatcher::get();
    fingers.began(0, from);
    for (int i = 1; i <= frames; ++i) {
      fingers.moved(0, from + way * (double(i) / frames));
      step(1.0 / 60);
      canvas_.drawAll(*Stage::get().scene());
    }
    fingers.ended(0, from + way);
  }
  Table center() { return map_->getDisplayCenterTilePoint(); }
  // Sends out ten soldiers, and opens the map with the card of their march.
  MarchQueue watchMarch() {
    openMap();
    module<kingdomMapCtrl>().dispatch(
        {.queueType = gMapMoveLineServerType::moveLineTypeCollResource,
         .toPoint = {443, 406},
         .army = Table::list({Table{{"id", 404}, {"num", 10}}})});
    step(1.1);
    const List<MarchQueue> own = module<kingdomMapCtrl>().getMapEventList();
    const MarchQueue march = own[own.size()];
    VornDGotoWorldMoveLine(march.id());
    step(0.1);
    return march;
  }

  Handle<worldMapView> map_;
  NullCanvas canvas_;
};

TEST_F(WorldMapTest, ShowsTheOwnCityFirstAndWhatIsTappedOnACard) {
  openMap();
  EXPECT_EQ(center()["x"], kOwnX);
  EXPECT_EQ(center()["y"], kOwnY);
  EXPECT_FALSE(isShown("Node_card"));
  tapAt({320, 568});
  EXPECT_EQ(text("Text_name"), "[HBL] Aylin");
  EXPECT_EQ(text("Text_place"), "X:388 Y:402");
  tapAt({320, 300});  // outside the card
  EXPECT_FALSE(isShown("Node_card"));
  tapAt({320, 1085});  // there is no room for the card above it
  ASSERT_TRUE(isShown("Node_card"));
  step(0.5);
  EXPECT_LT(node("Node_card").toWorld(Point{}).y, 1090);
}

TEST_F(WorldMapTest, WithACardOpenATapChoosesSomethingElse) {
  openMap();
  tapAt({320, 700});
  ASSERT_TRUE(isShown("Node_card"));
  ASSERT_NE(text("Text_name"), "[HBL] Aylin");
  step(0.5);
  tapAt({320, 568});
  ASSERT_TRUE(isShown("Node_card"));
  EXPECT_EQ(text("Text_name"), "[HBL] Aylin");
  tapAt({320, 568});
  EXPECT_TRUE(isShown("Node_card")) << "he has tapped twice";
  step(0.5);
  tapAt({320, 568});
  EXPECT_FALSE(isShown("Node_card")) << "the same again closes it";
}

TEST_F(WorldMapTest, ACardShowsWholeUntilItsPlaceLeavesTheScreen) {
  openMap(jumpTo(kOwnX, kOwnY));
  for (auto [x, isSeen] : {std::pair{-60., false}, {60., true}, {580., true}, {700., false}}) {
    map_->pane().show(worldMapPlace::of(kOwnX, kOwnY), {x, 568});
    step(0.1);
    for (const char* part : {"Node_card", "Node_actions"}) EXPECT_EQ(isShown(part), isSeen) << x;
    if (!isSeen) continue;
    const Rect card = node("Image_card").worldBox();
    EXPECT_GE(card.x, 0) << x;
    EXPECT_LE(card.right(), 640) << x;
  }
  tapAt({320, 700});
  EXPECT_TRUE(isShown("Node_card")) << "there was none to close";
}

TEST_F(WorldMapTest, TheBarThatTellsThePlaceCoversNoButton) {
  openMap();
  tapAt({320, 290});  // the palace covers nine tiles
  step(1);
  ASSERT_EQ(text("Text_name"), "Alliance Palace");
  for (const Ref<Node>& part : node("Button_garrison").children())
    EXPECT_GE(part->worldBox().y, node("Button_place").worldBox().top());
}

TEST_F(WorldMapTest, OffersWhatFitsTheThing) {
  struct Case {
    int x, y;
    const char* name;
    std::vector<std::string> actions;
  };
  const Case cases[] = {
      {kOwnX, kOwnY, "[HBL] Aylin", {"Profile", "Enter"}},
      // The player has joined her rally.
      {400, 396, "[HBL] Ragnhild", {"Profile", "Recall", "Reinforce", "Send Aid"}},
      {383, 396, "Kemal", {"Profile", "Scout", "Attack", "Rally"}},
      {385, 389, "Corn Field", {"Recall"}},  // the player's soldiers dig there
      {377, 416, "Corn Field", {"Gather"}},
      {397, 411, "Alliance Palace", {"Details", "Garrison"}},  // one of the palace's nine tiles
      {404, 411, "Alliance Forest", {"Details", "Gather"}},
      {3, 3, "Open Land", {}},
      {392, 405, "Open Land", {"Build Here"}},  // the alliance's land
  };
  openMap();
  for (const Case& c : cases) {
    map_->onShow(jumpTo(c.x, c.y));
    step(0.1);
    EXPECT_EQ(text("Text_name"), c.name);
    std::vector<std::string> actions;
    for (const Ref<Node>& button : node("Node_actions").children())
      actions.push_back(text(*button));
    EXPECT_EQ(actions, c.actions) << c.name;
  }
}

TEST_F(WorldMapTest, OpenLandOffersNoBuildingToWhoHasLeftItsAlliance) {
  openMap(jumpTo(392, 405));
  step(0.1);
  EXPECT_TRUE(isShown("Button_build"));
  module<allianceMgr>().reqQuitAlliance();
  step(0.5);
  EXPECT_FALSE(isShown("Button_build"));
}

TEST_F(WorldMapTest, AMineThatThePlayerCantDigInOnlyTellsWhy) {
  const auto canGather = [&] {
    openMap(jumpTo(404, 411));
    step(0.1);
    return isShown("Button_gather");
  };
  EXPECT_TRUE(canGather());
  std::optional<Building> castle = playerCity().findMeant(BUILDID::CASTLE, {}, {});
  const int level = castle->lv();
  castle->lv(5);
  EXPECT_FALSE(canGather()) << "it takes a castle of level 6";
  castle->lv(level);
  module<allianceBuild>().setBuildingStatus(3722, gAllianceBuildingStatus::BUILD);
  EXPECT_FALSE(canGather()) << "it is still being built";
}

TEST_F(WorldMapTest, FlagsAreTakenDownByWhoMay) {
  for (const int rank : {gAllianceRank::R3, gAllianceRank::R4}) {
    module<realmWorld>().own().minfo().rank(rank);
    openMap(jumpTo(402, 410));
    step(0.1);
    EXPECT_EQ(isShown("Button_recycle"), rank == gAllianceRank::R4) << rank;
  }
}

TEST_F(WorldMapTest, FormerAlliesCanBeAttacked) {
  openMap(jumpTo(400, 396));
  step(0.1);
  EXPECT_FALSE(isShown("Button_attack"));
  module<allianceMgr>().reqQuitAlliance();
  step(0.5);
  EXPECT_TRUE(isShown("Button_attack")) << "the open card knows";
}

TEST_F(WorldMapTest, APlayerWhoMayNotCallARallyIsToldBeforeChoosingAnArmy) {
  openMap(jumpTo(383, 396));
  step(0.1);
  Table none, rights;
  none.setById(module<realmWorld>().own().minfo().rank(), false);
  rights.setById(gAPermission::LAUNCH_WAR, none);
  module<allianceMgr>().getAlliance()->table.set("rights", rights);
  forget();
  tap("Rally");
  EXPECT_TRUE(reads("Your rank doesn't allow this."));
  EXPECT_EQ(opened(), "");
}

TEST_F(WorldMapTest, NobodyCallsARallyThatNoAllyCanJoin) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    Building(*playerCity().findMeant(BUILDID::HALL_OF_WAR, {}, {})).lv(0);
    openMap(jumpTo(375, 349));  // a boss
    step(0.1);
    forget();
    tap("Rally");
    EXPECT_TRUE(reads("You need the Hall of War first.")) << edition;
    EXPECT_EQ(opened(), "") << edition;
  }
}

TEST_F(WorldMapTest, APlayerWhoHasNoMarchLeftIsToldBeforeChoosingAnArmy) {
  kingdomMapCtrl& marches = module<kingdomMapCtrl>();
  while (marches.getDispatchQueueCount() < buildLogic::getExpQueueCount().total)
    marches.dispatch({.toPoint = {400, 400}});
  for (auto [x, y, action] :
       {std::tuple{383, 396, "Attack"}, {377, 416, "Gather"}, {400, 396, "Send Aid"}}) {
    openMap(jumpTo(x, y));
    step(0.1);
    forget();
    tap(action);
    EXPECT_TRUE(reads("marches are out")) << action;
    EXPECT_EQ(opened(), "commonPromptBox") << action;
    VornDRemoveAllPanelFromManager();
  }
}

TEST_F(WorldMapTest, ThePlayersCityFollowsItsNamesAndItsCastle) {
  openMap(jumpTo(kOwnX, kOwnY));
  step(0.1);
  module<lordInfoCtrl>().setNickName("Zenobia");
  step(0.1);
  EXPECT_EQ(text("Text_name"), "[HBL] Zenobia") << "on the open card";
  EXPECT_FALSE(reads("Aylin")) << "below the city";

  playerGoods::gain(gIDDef::GOLD, 1e6);
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  module<allianceSetting>().reqModifyAbbr("SUN");
  step(0.1);
  EXPECT_EQ(text("Text_name"), "[SUN] Zenobia");

  Building castle = *playerCity().findMeant(BUILDID::CASTLE, {}, {});
  castle.lv(5);
  const auto plates = [this] { return std::ranges::count(texts(), "6"); };
  const auto before = plates();
  playerCity().upgradeBuildReq(castle.index(), OPERATE_MODE::IMMEDIATELY, BUILDID::CASTLE);
  step(0.1);
  EXPECT_EQ(plates(), before + 1);
}

TEST_F(WorldMapTest, AnAllianceOnTheWhiteListIsSeenAsAFriend) {
  openMap();
  for (const MapThing::Side before : {MapThing::Side::Other, MapThing::Side::Enemy}) {
    const MapThing city =
        *std::ranges::find_if(map_->things().things(), [before](const MapThing& thing) {
          return thing.isCity() && thing.side == before && thing.object.aid();
        });
    const auto side = [&] { return map_->things().at(city.x, city.y)->side; };
    module<allianceBWList>().addAllianceBWList(city.object.aid(), gAllianceBWListType::WHITE);
    step(0.1);
    EXPECT_EQ(side(), MapThing::Side::Friend);
    module<allianceBWList>().delAllianceBWList(city.object.aid(), gAllianceBWListType::WHITE);
    step(0.1);
    EXPECT_EQ(side(), before);
  }
}

TEST_F(WorldMapTest, ATreasureIsThereFromTheFirstLookAtItsMapUntilOthersFindIt) {
  constexpr int kMap = 802611;
  auto& maps = module<treasureMapCtrl>();
  maps.sendTreasureMapByRange(1, 10);
  openMap();
  playerGoods::gain(kMap, 1);
  const int newest = int(module<backpackCtrl>().getItemCount(kMap));
  maps.sendTreasureMapByRange(1, newest);
  step(0.1);
  const TreasureMap treasure = *maps.getTreasureMapDataByIndex(newest);
  map_->onShow(jumpTo(treasure.x(), treasure.y()));
  step(0.1);
  EXPECT_EQ(text("Text_name"), "Lost Chest");
  clock_.step(treasure.disappearLeftTime());
  step(1.5);
  EXPECT_FALSE(isShown("Node_card"));
}

TEST_F(WorldMapTest, TheCardOfWhatHasGoneCloses) {
  constexpr int kWolfX = 397, kWolfY = 381;
  openMap(jumpTo(kWolfX, kWolfY));
  step(0.1);
  ASSERT_TRUE(isShown("Button_attack"));
  monsters::defeat(kWolfX, kWolfY);
  step(0.1);
  EXPECT_FALSE(isShown("Node_card"));
  map_->onShow(jumpTo(3, 3));
  VornDSendMessage("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY");
  step(0.1);
  EXPECT_EQ(text("Text_name"), "Open Land");
}

TEST_F(WorldMapTest, AMarchOnThePlayersDiggersIsAThreat) {
  constexpr int kOnHisField = 704, kOnHisCity = 519;
  const auto colorOf = [](int march) {
    return make<worldMapMarches>(module<lordInfoCtrl>().getMapSourceKid())->find(march)->color;
  };
  const Color threat = colorOf(kOnHisCity);
  EXPECT_EQ(colorOf(kOnHisField), threat);
  for (const int march : {kOnHisCity, kOnHisField}) {
    const AllianceId from = module<KingdomMapCell>().localQueueMgr.getQueue(march)->getFromAid();
    module<allianceBWList>().addAllianceBWList(from, gAllianceBWListType::WHITE);
    EXPECT_EQ(colorOf(march), threat) << "also from an alliance that is treated as a friend";
  }
  for (const MarchQueue& march : module<kingdomMapCtrl>().getMapEventList())
    module<kingdomMapCtrl>().reqBackQueueById(march.id());
  EXPECT_NE(colorOf(kOnHisField), threat);
}

TEST_F(WorldMapTest, AlliesAreAThreatOnlyInOtherKingdoms) {
  constexpr int kMarch = 519, kFarKingdom = 8;
  const MarchQueue march = *module<KingdomMapCell>().localQueueMgr.getQueue(kMarch);
  const auto color = [&] { return make<worldMapMarches>(march.farKingdom())->find(kMarch)->color; };
  const Color threat = color();
  records("allianceRelations")["data"]["relationMap"].table().setById(
      march.getFromAid(), Table{{"type", gAllianceRelationType::ALLY}});
  EXPECT_NE(color(), threat);
  march.to().set("kingdomId", kFarKingdom);
  EXPECT_EQ(color(), threat);
}

TEST_F(WorldMapTest, NoSecondArmyIsSentToAField) {
  openMap(jumpTo(377, 416));
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeCollResource,
                                     .toPoint = {377, 416},
                                     .army = Table::list({Table{{"id", 404}, {"num", 10}}})});
  step(0.1);
  tap("Button_gather");
  EXPECT_TRUE(reads("on their way"));
  EXPECT_TRUE(opened("worldDispatchArmyView").empty());
}

TEST_F(WorldMapTest, TheOpenCardOfAFieldCallsTheArmyBackOnceItIsThere) {
  openMap(jumpTo(377, 416));
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeCollResource,
                                     .toPoint = {377, 416},
                                     .army = Table::list({Table{{"id", 404}, {"num", 10}}})});
  const List<MarchQueue> own = module<kingdomMapCtrl>().getMapEventList();
  const MarchQueue march = own[own.size()];
  step(2);
  EXPECT_TRUE(isShown("Button_gather"));
  clock_.step(march.getStatusRemainTime());
  step(2);
  EXPECT_TRUE(isShown("Button_recall"));
  EXPECT_TRUE(text("Text_about").starts_with("10 soldiers")) << text("Text_about");
  module<kingdomMapCtrl>().reqBackQueueById(march.id());
  step(2);
  EXPECT_TRUE(isShown("Button_gather"));
}

// The player also has soldiers in this ally's city who wait for a rally.
TEST_F(WorldMapTest, TheOpenCardOfAnAllyCallsBackTheArmyThatHasComeToDefendHim) {
  openMap(jumpTo(400, 396));
  step(0.1);
  ASSERT_TRUE(isShown("Button_reinforce"));
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeArmyHelp,
                                     .toPoint = {400, 396},
                                     .army = Table::list({Table{{"id", 404}, {"num", 10}}})});
  const List<MarchQueue> own = module<kingdomMapCtrl>().getMapEventList();
  clock_.step(own[own.size()].getStatusRemainTime());
  step(2);
  EXPECT_TRUE(isShown("Button_recall"));
  EXPECT_FALSE(isShown("Button_reinforce"));
  EXPECT_TRUE(text("Text_about").starts_with("Power")) << text("Text_about");
}

TEST_F(WorldMapTest, APlayerWhoHasNoMarketReadsThatOneIsNeeded) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    playerCity().findMeant(BUILDID::MARKET, {}, {})->table.set("lv", 0);
    openMap(jumpTo(400, 396));
    step(0.1);
    tap("Button_resources");
    EXPECT_TRUE(reads("You need a market")) << edition;
    EXPECT_TRUE(opened("marketView").empty()) << edition;
  }
}

TEST_F(WorldMapTest, AlliedAlliancesArentAttacked) {
  openMap();
  for (const char* action : {"Button_attack", "Button_rally"}) {
    map_->onShow(jumpTo(387, 321));
    step(0.1);
    tap(action);
    EXPECT_TRUE(reads("Your alliances are allied")) << action;
    EXPECT_TRUE(opened("worldDispatchArmyView").empty());
    step(5);
  }
}

TEST_F(WorldMapTest, APlayerWhoHasHadAllRewardsOfABossIsAskedBeforeMarching) {
  constexpr int kBossX = 366, kBossY = 398;
  openMap();
  const auto boss = module<realmMap>().at(kBossX, kBossY);
  records("kingdomMap").set("bossKills", Table{{std::to_string(boss->objId()), 5}});
  for (const char* action : {"Button_attack", "Button_rally"}) {
    map_->onShow(jumpTo(kBossX, kBossY));
    step(0.1);
    forget();
    tap(action);
    EXPECT_TRUE(reads("first 5 victories")) << action;
    EXPECT_TRUE(opened("worldDispatchArmyView").empty());
    tap("OK");
    step(0.5);
    EXPECT_EQ(opened("worldDispatchArmyView").size(), 1u);
    tap("Button_close");
    step(0.5);
  }
}

TEST_F(WorldMapTest, DragsGlidesAndZoomsWithinTheKingdom) {
  openMap();
  const Point before = map_->pane().seen().corner();
  sweep({320, 600}, {-200, 0}, 10);
  const double dragged = map_->pane().seen().x - before.x;
  EXPECT_NEAR(dragged, 200 / map_->pane().mapZoom(), 12);
  step(1);
  EXPECT_GT(map_->pane().seen().x - before.x, dragged + 20) << "it doesn't glide on";

  const struct {
    double zoom;
    int lod;
  } levels[] = {{1.4, 0}, {0.7, 0}, {0.6, 1}, {0.4, 2}, {0.3, 3}, {0.1, 4}, {0.02, 5}};
  for (auto [zoom, lod] : levels) {
    map_->pane().zoomAbout(zoom, {320, 568});
    EXPECT_EQ(map_->getCurrentLOD(), lod) << zoom;
    canvas_.drawAll(*Stage::get().scene());
  }
  map_->pane().zoomAbout(0.001, {320, 568});
  EXPECT_DOUBLE_EQ(map_->pane().mapZoom(), 0.02);
}

TEST_F(WorldMapTest, TwoQuickTapsFromFarAboveLeadWhereOneDoes) {
  const auto land = [this](int taps) {
    openMap(jumpTo(kOwnX, kOwnY, 0.85, false));
    map_->pane().zoomAbout(0.02, {320, 568});
    for (int i = 0; i < taps; ++i) {
      tapAt({200, 600});
      step(0.15);
    }
    step(1);
    return map_->pane().seen().corner();
  };
  const Point once = land(1);
  EXPECT_EQ(land(2), once);
}

TEST_F(WorldMapTest, OtherKingdomsHaveLandsOfTheirOwn) {
  openMap();
  for (auto [kingdom, kind, side] :
       {std::array{worldMapDefine::LEGENDLORD_KINGDOM_ID, gKingdomClassType::legendLord, 300},
        std::array{GAME_KINGDOM_ID_ASSIGN::PYRAMID.START, gKingdomClassType::pyramid, 300}}) {
    Table jump = jumpTo(9999, 9999);
    jump.set("kingdomID", kingdom);
    map_->onShow(jump);
    canvas_.drawAll(*Stage::get().scene());
    EXPECT_EQ(map_->mapClassType(), kind);
    EXPECT_TRUE(map_->things().things().empty());
    EXPECT_LT(center()["x"].num(), side);
  }
}

TEST_F(WorldMapTest, TheHallsOfTheLegendsStandOnTheirLand) {
  openMap();
  constexpr int kHalls = 5;
  for (int hall = 1; hall <= kHalls; ++hall) {
    const Table tile = hegemonRead::getBuildCoordinateByType(hall);
    map_->onShow({{"kingdomID", worldMapDefine::LEGENDLORD_KINGDOM_ID}, {"tilePoint", tile}});
    step(1);
    EXPECT_EQ(center()["x"], tile["x"]) << hall;
    EXPECT_EQ(center()["y"], tile["y"]) << hall;
  }
}

TEST_F(WorldMapTest, AnEffectIsSeenAroundItsCastle) {
  openMap();
  auto effects = [this] { return map_->things().children().front()->children().size(); };
  EXPECT_EQ(effects(), 0u);
  module<backpackCtrl>().reqUseItem(830059, 1);
  module<dressCtrl>().selectDress(80570040);
  step(0.1);
  EXPECT_EQ(effects(), 1u);
}

TEST_F(WorldMapTest, AShieldCoversTheProtectedCity) {
  openMap();
  EXPECT_FALSE(map_->things().at(kOwnX, kOwnY)->isSafe);
  cityBuffs::add(gBuffEffect::PEACE_SHIELD, 60, 1);
  step(0.1);
  EXPECT_TRUE(map_->things().at(kOwnX, kOwnY)->isSafe);
}

TEST_F(WorldMapTest, AnswersWhatStandsWhere) {
  openMap();
  EXPECT_EQ(map_->getInstanceAtTile(kOwnX + 1, kOwnY + 1)["objType"],
            gMapObjTypeDef::mapObjTypePlayer);
  EXPECT_TRUE(map_->getInstanceAtTile(3, 3).isNothing());

  auto closest = [&](const Value& param, bool havePlayer = false, const Value& tiles = {}) {
    return map_->getClosestInstanceFromManager(gMapObjTypeDef::mapObjTypeResource, havePlayer,
                                               param, tiles)["tilePoint"];
  };
  Value any = closest({}, true), free = closest({});
  EXPECT_EQ(closest(Table{{"lv", 7}})["x"], 372);
  EXPECT_TRUE(closest(Table{{"lv", 99}}).isNothing());
  EXPECT_EQ(closest({}, true, Table::list({Table{{"x", 357}, {"y", 443}}}))["x"], 357);
  EXPECT_FALSE(any.isNothing());
  EXPECT_FALSE(free.isNothing());
}

TEST_F(WorldMapTest, FollowsAMarchAndForgetsItWhenItIsHome) {
  const MarchQueue march = watchMarch();
  EXPECT_EQ(text("Text_name"), "Aylin");
  const Point before = node("Node_card").toWorld(Point{});
  step(5);
  EXPECT_NE(node("Node_card").toWorld(Point{}), before);
  tap("Button_recall");
  EXPECT_TRUE(march.isReturning());
  step(1);
  EXPECT_FALSE(isShown("Node_card"));
}

// The allies who have joined the rally would go home, too.
TEST_F(WorldMapTest, APlayerWhoCallsARallyBackIsAskedFirst) {
  MarchQueue march = watchMarch();
  march.queueType(gMapMoveLineServerType::moveLineTypeMass);
  tap("Button_recall");
  EXPECT_TRUE(reads("Disband the rally?"));
  EXPECT_FALSE(march.isReturning());
  tap("OK");
  step(0.1);
  EXPECT_TRUE(march.isReturning());
}

TEST_F(WorldMapTest, AMarchIsHurriedFromItsCard) {
  const MarchQueue march = watchMarch();
  const double before = march.getStatusRemainTime();
  tap("Button_speedUp");
  step(0.1);
  tap("Button_use");
  step(0.1);
  EXPECT_NEAR(march.getStatusRemainTime(), before / 2, 1);
}

TEST_F(WorldMapTest, AHurriedMarchGoesOnFromWhereItIs) {
  const MarchQueue march = watchMarch();
  // Returns how much of the way from home to its target the army has covered, from 0 to 1.
  const auto way = [&] {
    const auto marches = make<worldMapMarches>(module<lordInfoCtrl>().getMapSourceKid());
    const worldMapMarches::March& shown = *marches->find(march.id());
    return (shown.at.x - shown.home.x) / (shown.target.x - shown.home.x);
  };
  const auto hurry = [&] {
    module<backpackCtrl>().reqUseItem(300701, 1, Table{{"troopsID", march.id()}});
    step(0.1);
  };
  playerGoods::gain(300701, 2);
  hurry();
  step(march.getStatusRemainTime() / 2);
  const double turned = way();
  module<kingdomMapCtrl>().reqBackQueueById(march.id());
  step(0.1);
  EXPECT_NEAR(way(), turned, 0.1);
  hurry();
  EXPECT_NEAR(way(), turned, 0.1);
}

TEST_F(WorldMapTest, TheCardTellsWhenAMarchArrivesAndWhereItGoes) {
  const MarchQueue march = watchMarch();
  const std::string left = text("Text_place");
  EXPECT_TRUE(left.starts_with("10 soldiers")) << left;
  step(5);
  EXPECT_NE(text("Text_place"), left) << "the time runs";
  EXPECT_TRUE(text("Text_about").starts_with("Marching to"));
  module<kingdomMapCtrl>().reqBackQueueById(march.id());
  step(1.1);
  EXPECT_TRUE(text("Text_about").starts_with("Returning from"));
  EXPECT_FALSE(isShown("Button_recall"));
  step(8);
  EXPECT_FALSE(isShown("Node_card")) << "it is home";
}

TEST_F(WorldMapTest, AMarchsCardNamesWhateverItGoesTo) {
  using namespace gMapMoveLineServerType;
  openMap();
  for (auto [type, to, name] :
       {std::tuple{moveLineTypeCollResource, CityTile{444, 336}, "Gold Vein"},
        {moveLineTypeSuperResource, {404, 411}, "Alliance Forest"},
        {moveLineTypeAttackLord, {375, 349}, "Swamp Hydra"}}) {
    module<kingdomMapCtrl>().dispatch(
        {.queueType = type, .toPoint = to, .army = Table::list({Table{{"id", 404}, {"num", 10}}})});
    step(1.1);
    const List<MarchQueue> own = module<kingdomMapCtrl>().getMapEventList();
    VornDGotoWorldMoveLine(own[own.size()].id());
    step(0.1);
    EXPECT_EQ(text("Text_about"), std::string("Marching to ") + name);
  }
}

TEST_F(WorldMapTest, ACardNamesAlsoRaidersWhoFollowNoLord) {
  constexpr int kGuardians = 702;
  openMap();
  VornDGotoWorldMoveLine(kGuardians);
  step(0.1);
  EXPECT_EQ(text("Text_name"), "Guardians");
}

TEST_F(WorldMapTest, ARallysCardCountsAllWhoMarchWithItsLeader) {
  constexpr int kRally = 511;
  openMap();
  VornDGotoWorldMoveLine(kRally);
  step(0.1);
  EXPECT_TRUE(text("Text_place").starts_with("109K soldiers")) << text("Text_place");
}

TEST_F(WorldMapTest, OfAnAttackerTheMapTellsNoMoreThanTheWatchTower) {
  constexpr int kAttack = 519, kReinforcements = 521;
  struct Case {
    int tower;
    const char* told;
  };
  for (const Case& c : {Case{2, "Needs watch tower Lv. 5"}, {5, "00:"}, {7, "1.9K soldiers"}}) {
    begin();
    for (const Value& building : playerCity().getBuildList().values())
      if (Building tower = building; tower.bid() == BUILDID::WATCH_TOWER) tower.lv(c.tower);
    openMap();
    VornDGotoWorldMoveLine(kAttack);
    step(0.1);
    EXPECT_TRUE(text("Text_place").starts_with(c.told)) << c.tower << text("Text_place");
    VornDGotoWorldMoveLine(kReinforcements);
    step(0.1);
    EXPECT_TRUE(text("Text_place").starts_with("14K soldiers")) << "friends tell everything";
  }
}

TEST_F(WorldMapTest, StrongholdsAreAttackedInTheirWar) {
  openMap();
  for (auto [x, y, tip] :
       {std::tuple{448, 446, ""}, {348, 432, "Protected: nobody can attack it"}}) {
    forget();
    map_->onShow(jumpTo(x, y));
    step(0.1);
    tap("Attack");
    step(0.1);
    EXPECT_TRUE(reads(tip));
    EXPECT_EQ(opened("worldDispatchArmyView").size(), *tip ? 0u : 1u);
    if (!*tip) tap("Button_close");
  }
}

// The calendar already leads players to the city on the day before its war.
TEST_F(WorldMapTest, AFamousCityTellsWhenItsWarBegins) {
  for (auto [state, words] : {std::pair{gActivityState::PREPARE, "The war begins in 1d"},
                              {gActivityState::CLOSE, "This event isn't open."}}) {
    module<activityShowCtrl>().setState(gActivityTimeActivityID::FAMOUS_CITY, state);
    openMap(jumpTo(260, 252));
    tap("Attack");
    EXPECT_TRUE(reads(words)) << state;
  }
}

TEST_F(WorldMapTest, PlacesAnAllianceBuildingOnFreeGround) {
  const int before = module<allianceTerritoryAPI>().getAllianceFlagCount();
  Table place = jumpTo(388, 402, 0.6, false);  // this place is on a city
  place.set("layInstance", worldMapLayInstanceTypeDef::layInstanceAllianceManor);
  place.set("layInstanceData", Table{{"buildClassID", gAllianceBuilding::FLAG}});
  openMap(place);
  tap("Button_build");
  EXPECT_EQ(module<allianceTerritoryAPI>().getAllianceFlagCount(), before);
  EXPECT_TRUE(reads("in the way"));
  place.set("tilePoint", Table{{"x", 525}, {"y", 465}});
  map_->onShow(place);
  step(2);
  tap("Button_build");
  EXPECT_TRUE(reads("isn't your alliance's land"));
  EXPECT_FALSE(isShown("Node_distance")) << "the way home would lie on the buttons";

  place.set("tilePoint", Table{{"x", 408}, {"y", 418}});
  map_->onShow(place);
  step(0.1);
  tap("Button_build");
  EXPECT_EQ(opened().find("allianceBuildFlagBuildView"), 0u) << "a flag's cost is asked for last";
  tap("Button_close");

  place.set("layInstanceData", Table{{"buildClassID", gAllianceBuilding::HEIGHT_CANNON}});
  map_->onShow(place);
  step(0.1);
  for (const ReplyWay& way : {ReplyWay{.refusal = gErrDef::Err_CONDITION_NOT_REACH},
                              ReplyWay{.isLost = true}, ReplyWay{.isAnswerLost = true}}) {
    replies(way);
    tap("Button_build");
    step(31);
    EXPECT_EQ(isShown("Button_build"), !way.isAnswerLost) << "it can be tried again";
  }
  EXPECT_EQ(map_->getInstanceAtTile(408, 418)["objId"], gAllianceBuilding::HEIGHT_CANNON);
  replies({});

  place.set("layInstance", worldMapLayInstanceTypeDef::layInstanceAllianceResource);
  place.set("layInstanceData", Table{{"allianceResourceBid", gAllianceBuilding::ALTAR}});
  map_->onShow(place);
  step(0.1);
  EXPECT_TRUE(isShown("Button_build"));
}

// An earlier order is carried out while the player looks for a place, and raises the price.
TEST_F(WorldMapTest, ACannonThatHasGrownDearerIsAskedForAnew) {
  const auto& territory = module<allianceTerritoryAPI>();
  Table place = jumpTo(408, 418, 0.6, false);
  place.set("layInstance", worldMapLayInstanceTypeDef::layInstanceAllianceManor);
  place.set("layInstanceData",
            Table{{"buildClassID", gAllianceBuilding::HEIGHT_CANNON}, {"order", 1}});
  openMap(place);
  module<allianceTerritoryAPI>().placeAllianceBuilding(gAllianceBuilding::HEIGHT_CANNON,
                                                       {340, 340});
  tap("Button_build");
  step(0.5);
  EXPECT_EQ(territory.getAllianceHeightCannonCount(), 1);
  EXPECT_TRUE(reads("1,350,000"));
  tap("Build");
  step(0.5);
  EXPECT_EQ(territory.getAllianceHeightCannonCount(), 2);
}

// The city covers the coloured ground below it, so it must change colour itself.
TEST_F(WorldMapTest, ACityThatCantStandWhereItIsHeldLooksSo) {
  const auto color = [this](int x, int y, int item = 0) {
    Table place = jumpTo(x, y, 0.85, false);
    place.set("layInstance", worldMapLayInstanceTypeDef::layInstanceCity);
    place.set("layInstanceData", Table{{"itemID", item}});
    openMap(place);
    for (const Ref<Node>& layer : map_->pane().map().children())
      if (dynamic_cast<worldMapPlacing*>(layer.get())) return layer->children().front()->color();
    ADD_FAILURE() << "nothing is held";
    return Color();
  };
  EXPECT_EQ(color(525, 390), Color());
  EXPECT_NE(color(kOwnX, kOwnY), Color());
  EXPECT_NE(color(525, 390, gMoveToAllianceItem), Color()) << "not the alliance's land";
}

TEST_F(WorldMapTest, PlacesARoseGardenAndOpensItsMarches) {
  Table place = jumpTo(385, 413, 0.6, false);
  place.set("layInstance", worldMapLayInstanceTypeDef::layInstanceRoseGarden);
  place.set("layInstanceData", Table{{"allianceResourceBid", 3741}});
  openMap(place);
  tap("Button_build");
  step(0.1);
  EXPECT_EQ(map_->getInstanceAtTile(385, 413)["objId"], 3741);
  map_->onShow(jumpTo(385, 413, 0.6, true));
  step(1);
  EXPECT_EQ(text("Text_name"), "Rose Arbour (level 1)");
  tap("Button_building");
  EXPECT_EQ(opened(),
            "allianceRoseGardenBuildInfoView({\"bid\":3741,\"level\":1,\"atyType\":1},2)");
}

TEST_F(WorldMapTest, BuildingsOpenWhatBelongsToThem) {
  struct {
    int x, y;
    const char* opened;
  } cases[] = {{396, 410, "allianceBuildMainArmyView"},
               {418, 380, "allianceNeutralBuildMainArmyView"},
               {404, 411, "allianceBuildInfoView"},
               {531, 469, "allianceBuildNoticeView"}};
  for (const auto& c : cases) {
    openMap(jumpTo(c.x, c.y, 0.6));
    step(1);
    forget();
    tap("Button_building");
    step(0.2);
    EXPECT_EQ(opened(c.opened).size(), 1u) << c.opened;
    VornDRemoveAllPanelFromManager();
    step(0.1);
  }
}

// The running game, in which the player goes from the city to the map and back.
class WorldMapInGameTest : public GameTest {
 protected:
  worldMapView* shown() {
    return dynamic_cast<worldMapView*>(VornDCurrentSceneShowView("worldMapView"));
  }
};

TEST_F(WorldMapInGameTest, PointsHomeWhileTheCityIsOutOfSight) {
  EXPECT_TRUE(VornDIsWorldMapLODShow());
  tap("btnWorldCity");
  ASSERT_TRUE(shown());
  EXPECT_NE(audio_.heard.back().find("worldMap"), std::string::npos) << "each view has its music";
  shown()->pane().zoomAbout(0.5, {320, 568});
  EXPECT_FALSE(VornDIsWorldMapLODShow());
  EXPECT_TRUE(VornDIsWorldMapLODShow(gWorldLODDef::LOD1));
  Node* pointer = VornDGetWorldMapFaceToDistanceNode();
  EXPECT_FALSE(pointer->isVisible());
  EXPECT_TRUE(VornDGotoWorldMapPoint(Table{{"x", "330"}, {"y", "345"}}, true));
  step(1);
  EXPECT_EQ(VornDGetDisplayCenterWorldMapPoint(), (CityTile{330, 345}));
  EXPECT_EQ(text("Text_place"), "X:330 Y:345");
  EXPECT_TRUE(pointer->isVisible());
  tap(*pointer->find("Button_home"));
  step(1);
  EXPECT_EQ(VornDGetDisplayCenterWorldMapPoint(), (CityTile{kOwnX, kOwnY}));
  EXPECT_FALSE(pointer->isVisible());
  VornDGotoWorldMapPoint({.isSelected = true});
  step(1);
  tap("Button_profile");
  step(0.1);
  EXPECT_EQ(text("Text_name"), "Aylin");
  VornDRemoveAllPanelFromManager();
  step(1);
  VornDGotoWorldMapPoint({.isSelected = true});
  step(1);
  tap("Button_enter");
  step(0.1);
  EXPECT_FALSE(shown());
}

// The screen says "Tap the place to go there."
TEST_F(WorldMapInGameTest, ATreasureMapLeadsToItsPlace) {
  for (const auto& [edition, place] :
       {std::pair{"kest", "Button_Go"}, {"zym", "Button_Go"}, {"zym", "icon_teasure"}}) {
    play({.edition = edition});
    open("treasureMapView");
    step(0.5);
    tap(place);
    step(1);
    EXPECT_EQ(text("Text_name"), "Lost Chest") << edition << " " << place;
  }
}

// A button over the first digit would make "194 km" read "94 km".
TEST_F(WorldMapInGameTest, TheButtonsAtTheSidesCoverNoDigitOfTheWayHome) {
  tap("btnWorldCity");
  for (const CityTile way : {CityTile{180, 74}, CityTile{0, 198}}) {
    VornDGotoWorldMapPoint(Table{{"x", kOwnX + way.x}, {"y", kOwnY + way.y}}, false);
    step(1);
    const Rect distance = node("Image_distance").worldBox();
    for (const char* side : {"Top_Node_left", "Top_Node_right"})
      for (const Ref<Node>& button : node(side).children())
        for (const Rect& box : {button->worldBox(), button->at("Image_plate").worldBox()})
          EXPECT_FALSE(button->isVisible() && box.intersects(distance)) << button->name();
  }
}

TEST_F(WorldMapInGameTest, TheWayHomeCoversNoCard) {
  tap("btnWorldCity");
  constexpr int kAway = 50;  // the city lies beyond the upper edge
  VornDGotoWorldMapPoint(Table{{"x", kOwnX + kAway}, {"y", kOwnY + kAway}}, false);
  step(1);
  tapAt({320, 780});
  step(1);
  ASSERT_TRUE(isShown("Image_distance"));
  EXPECT_LE(node("Image_card").worldBox().top(), node("Image_distance").worldBox().y);

  shown()->onShow(jumpTo(444, 665));  // so high up that its card would cover the distance
  step(1);
  EXPECT_TRUE(isShown("Image_card"));
  EXPECT_FALSE(isShown("Image_distance"));
  tapAt({320, 300});
  step(0.1);
  EXPECT_TRUE(isShown("Image_distance"));

  VornDGotoWorldMapPoint({.isSelected = true});
  step(1);
  for (const Point at : {Point{-20, 300}, {-20, 568}, {-20, 900}, {660, 300}, {660, 900}}) {
    shown()->pane().show(worldMapPlace::of(kOwnX, kOwnY), at);
    step(0.1);
    EXPECT_FALSE(isShown("Image_card"));
    EXPECT_TRUE(isShown("Image_distance")) << at.x << " " << at.y;
  }
}

TEST_F(WorldMapInGameTest, OnALowScreenTheButtonsAtTheTopCoverNoCardOfWhatIsHigh) {
  play({.height = 853});
  tap("btnWorldCity");
  shown()->onShow(jumpTo(379, 378));
  step(1);
  ASSERT_EQ(text("Text_name"), "Royal Palace");
  EXPECT_LE(node("Image_card").worldBox().top(), node("Top_Button_alarm").worldBox().y);

  enterPyramidBattle();
  step(1);
  VornDGotoWorldMapPoint({.inPyramid = true});
  step(1);
  shown()->onShow(jumpTo(75, 75));
  step(1);
  ASSERT_EQ(text("Text_name"), "Great Pyramid");
  EXPECT_TRUE(reads("Your army takes buildings by itself")) << "no button tells what to do";
  EXPECT_LE(node("Image_card").worldBox().top(), node("Image_learn").worldBox().y);
}

TEST_F(WorldMapTest, TheCardTellsHowLongAnArmyStillDigs) {
  openMap();
  map_->onShow(jumpTo(385, 389));
  step(0.1);
  const std::string left = text("Text_about");
  EXPECT_NE(left.find("soldiers  "), left.npos) << left;
  step(5);
  EXPECT_NE(text("Text_about"), left) << "the time runs";
  tap("Button_recall");
  map_->onShow(jumpTo(385, 389));
  step(1.1);
  EXPECT_TRUE(text("Text_about").starts_with("Level"));
}

// A player who reads only that nobody holds the place sends too few soldiers.
TEST_F(WorldMapTest, TheCardOfAPlaceThatNobodyHoldsTellsOfItsGuards) {
  openMap(jumpTo(373, 386));
  step(0.1);
  ASSERT_EQ(text("Text_name"), "Royal Battery");
  EXPECT_EQ(text("Text_about"), "6K soldiers");
}

TEST_F(WorldMapInGameTest, TheResourceMapLeadsThere) {
  tap("btnWorldCity");
  tap("Button_place");
  ASSERT_TRUE(VornDHasResourceView());
  EXPECT_TRUE(isShown("Sprite_home"));
  TouchDispatcher::get().began(0, {320, 568});
  TouchDispatcher::get().ended(0, {320, 568});
  step(1);
  EXPECT_FALSE(VornDHasResourceView());
  EXPECT_NE(VornDGetDisplayCenterWorldMapPoint(), (CityTile{kOwnX, kOwnY}));
}

TEST_F(WorldMapInGameTest, TheResourceMapMakesWayForWhereAnotherScreenLeads) {
  tap("btnWorldCity");
  const auto closes = [&](auto lead) {
    tap("Button_place");
    lead();
    return !VornDHasResourceView();
  };
  EXPECT_TRUE(closes([] { VornDGotoWorldMapPoint(Table{{"x", 418}, {"y", 380}}, true); }));
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeCollResource,
                                     .toPoint = {443, 406},
                                     .army = Table::list({Table{{"id", 404}, {"num", 10}}})});
  step(1.1);
  const List<MarchQueue> own = module<kingdomMapCtrl>().getMapEventList();
  EXPECT_TRUE(closes([&] { VornDGotoWorldMoveLine(own[own.size()].id()); }));
}

// The game says that the soldiers defend an ally "until you call them home".
TEST_F(WorldMapInGameTest, SoldiersWhoHelpAnAllyCanBeCalledHomeFromTheAllysCity) {
  constexpr int kAlly = 1200173;
  const auto city = module<realmMap>().city(kAlly);
  const auto helps = [] { return module<kingdomMapCtrl>().hasArmyHelpQueue2Player(kAlly); };
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeArmyHelp,
                                     .toPoint = {city->x(), city->y()},
                                     .army = Table::list({Table{{"id", 404}, {"num", 10}}})});
  step(1);
  clock_.step(3600);
  step(2);
  ASSERT_TRUE(helps());
  VornDGotoWorldMapPoint(Table{{"x", city->x()}, {"y", city->y()}}, true);
  step(1);
  tap("Button_recall");
  step(1);
  EXPECT_FALSE(helps());
  VornDGotoWorldMapPoint(Table{{"x", city->x()}, {"y", city->y()}}, true);
  step(1);
  EXPECT_TRUE(isShown("Button_reinforce"));
}

// A player who couldn't leave the rally would be stuck in it for up to an hour, and couldn't enter
// a battle of the pyramid war during that time.
TEST_F(WorldMapInGameTest, APlayerWhoHasJoinedARallySeesTheMarchAndCanLeave) {
  const auto& map = module<kingdomMapCtrl>();
  const auto isSeen = [](const MarchQueue& march) {
    return make<worldMapMarches>(module<lordInfoCtrl>().getMapSourceKid())->find(march.id());
  };
  const auto own = [&] {
    for (const MarchQueue& march : map.getMapEventList())
      if (march.massId()) return march;
    ADD_FAILURE() << "He is in no rally";
    return MarchQueue();
  };
  VornDGotoWorldMapPoint(Table{{"x", 400}, {"y", 396}}, true);
  step(1);
  ASSERT_TRUE(map.isHasMassQueue());
  tap("Button_recall");
  step(1);
  EXPECT_FALSE(map.isHasMassQueue());

  Value rally;
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    if (const MarchQueue march = e.value;
        march.status() == gMapMoveLineStatusType::moveLineStatusTypeRally)
      rally = march.id();
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeMassSlave,
                                     .toPoint = {400, 396},
                                     .army = Table::list({Table{{"id", 404}, {"num", 10}}}),
                                     .massId = rally});
  step(1);
  EXPECT_TRUE(isSeen(own()));
}

// An army that couldn't be called home would stay until the mine or the garden is gone.
TEST_F(WorldMapInGameTest, SoldiersWhoWorkForTheAllianceCanBeCalledHomeWithTheirLoad) {
  using namespace gMapMoveLineServerType;
  for (auto [kind, place] : {std::pair{moveLineTypeSuperResource, CityTile{404, 411}},
                             {moveLineTypeRoseGarden, CityTile{392, 420}}}) {
    module<kingdomMapCtrl>().dispatch({.queueType = kind,
                                       .toPoint = place,
                                       .army = Table::list({Table{{"id", 404}, {"num", 1000}}})});
    step(1);
    clock_.step(1800);
    step(2);
    VornDGotoWorldMapPoint(Table{{"x", place.x}, {"y", place.y}}, true);
    step(1);
    tap("Button_recall");
    step(1);
    const List<MarchQueue> own = module<kingdomMapCtrl>().getMapEventList();
    const MarchQueue march = own[own.size()];
    EXPECT_TRUE(march.isReturning());
    if (kind == moveLineTypeSuperResource)  // roses take longer than this
      EXPECT_GT(march.data()["gathered"][1]["num"].num(), 0);
  }
}

TEST_F(WorldMapInGameTest, TheResourceMapStaysBehindOnTheWayHome) {
  tap("btnWorldCity");
  tap("Button_place");
  tap("btnWorldCity");
  EXPECT_FALSE(VornDHasResourceView());
}

TEST_F(WorldMapInGameTest, TheResourceMapShowsTheKingdomOnTheMap) {
  constexpr int kEnemy = 17;
  for (int kingdom : {kEnemy, worldMapDefine::LEGENDLORD_KINGDOM_ID}) {
    ASSERT_TRUE(VornDGotoWorldMapPoint(Table{{"x", 40}, {"y", 40}}, false, kingdom));
    step(1);
    tap("Button_place");
    EXPECT_FALSE(isShown("Sprite_home")) << "his city is elsewhere";
    tapAt({320, 568});
    step(1);
    EXPECT_FALSE(VornDHasResourceView());
    EXPECT_EQ(worldMapDefine::currentMapKindomID, kingdom);
    const int middle = sideOfMap(shown()->mapClassType()) / 2;
    EXPECT_NEAR(VornDGetDisplayCenterWorldMapPoint().x, middle, 2);
  }
}

TEST_F(WorldMapInGameTest, BothWaysHomeLeaveAnotherKingdom) {
  for (bool isThroughCity : {false, true}) {
    ASSERT_TRUE(VornDGotoWorldMapPoint(Table{{"x", 40}, {"y", 40}}, false,
                                       worldMapDefine::LEGENDLORD_KINGDOM_ID));
    step(1);
    EXPECT_EQ(module<kingdomMapCtrl>().getKingdomClass(), gKingdomClassType::normal);
    if (isThroughCity) tap("btnWorldCity");
    tap(isThroughCity ? "btnWorldCity" : "Button_home");
    step(1);
    EXPECT_EQ(shown()->mapClassType(), gKingdomClassType::normal);
    EXPECT_EQ(VornDGetDisplayCenterWorldMapPoint(), (CityTile{kOwnX, kOwnY}));
  }
}

TEST_F(WorldMapTest, PreviewsMarchAtTheSpeedOfTheirSpans) {
  Ref<troopsMatrixPreview> troops = make<troopsMatrixPreview>();
  Ref<worldMapMoveLine> line = make<worldMapMoveLine>(Point{0, 0}, Point{100, 0});
  Stage::get().scene()->addChild(troops);
  troops->initData({0, 0}, {100, 0}, Table::list({Table{{"armyList", Table::list({Table{}})}}}));
  troops->setMoveLine(line);
  troops->marchEffect(4);
  troops->setMoveTimeData(
      {{"currentMoveTime", 0},
       {"moveTimeSpan", Table::list({Table{{"distancePrecent", 30}, {"time", 10}},
                                     Table{{"distancePrecent", 100}, {"time", 20}}})}});
  troops->beginMove(0);
  auto place = [&] {
    canvas_.drawAll(*troops);
    return troops->children()[0]->x();
  };
  step(5);
  EXPECT_NEAR(place(), 15, 1);
  step(10);
  EXPECT_NEAR(place(), 65, 1);
  EXPECT_TRUE(line->isVisible());
  step(6);
  EXPECT_NEAR(place(), 100, 0.1);
  EXPECT_FALSE(line->isVisible());
}

TEST_F(WorldMapTest, SoldiersLookWhereTheyGo) {
  const struct {
    Point to;
    const char* angle;
    bool isFlipped;
  } cases[] = {{{0, 9}, "0", false},   {{9, 9}, "45", true},    {{9, 0}, "90", true},
               {{9, -9}, "135", true}, {{0, -9}, "180", false}, {{-9, -9}, "135", false},
               {{-9, 0}, "90", false}, {{-9, 9}, "45", false}};
  for (const auto& c : cases) {
    auto look = worldMapFunction::getSoliderImgAngel({}, c.to);
    EXPECT_EQ(look.angle, c.angle) << c.to.x << ", " << c.to.y;
    EXPECT_EQ(look.isFlipped, c.isFlipped) << c.to.x << ", " << c.to.y;
  }
}

TEST_F(WorldMapTest, DraggingTakesNothingFromTheHeapOnceItIsWarm) {
  if (!Allocations::canCount()) GTEST_SKIP();
  stopRealm();
  openMap();
  auto tour = [&] {
    for (Point way : {Point{-300, 0}, Point{0, 400}, Point{300, 0}, Point{0, -400}}) {
      sweep({320, 568}, way, 40);
      map_->pane().stop();
    }
  };
  tour();
  tour();
  map_->onShow(jumpTo(kOwnX, kOwnY, 0.85, false));
  tour();
  map_->onShow(jumpTo(kOwnX, kOwnY, 0.85, false));
  TouchDispatcher::get().began(0, {320, 568});
  TouchDispatcher::get().moved(0, {300, 568});
  step(0.1);
  Allocations heap;
  for (int i = 0; i < 100; ++i) {
    TouchDispatcher::get().moved(0, {300.0 - i * 2, 568.0 + i});
    step(1.0 / 60);
    canvas_.drawAll(*Stage::get().scene());
  }
  EXPECT_EQ(heap.count(), 0);
  TouchDispatcher::get().ended(0, {100, 668});
}
