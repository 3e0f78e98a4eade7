#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/world/navigation.h"
#include "app/game/city/buildings/buildTipPanel.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/items/playerGoods.h"
#include "gameTest.h"

class BuildTipPanelTest : public GameTest {
 protected:
  buildTipPanel& ring() {
    Node* at = &node("BuildingNameFrame");
    while (!at->view<buildTipPanel>()) at = at->parent();
    return *at->view<buildTipPanel>();
  }
  // Taps a building and waits until its ring of buttons has opened.
  void choose(int bid, int iid = 0) {
    cityBuilding* building = city().getBuildingByBuildId(bid, iid);
    ASSERT_TRUE(building);
    city().select(nullptr);
    city().lookAt(*building, {.seconds = 0});
    tap(*building);
    step(1);
  }
  void press(std::string_view operation) {
    tap(ring().getBtnByOpName(operation)->button());
    step(0.5);
  }
  std::vector<std::string> offered() {
    std::vector<std::string> names;
    for (const Handle<buildTipButton>& button : ring().buttons())
      names.push_back(button->getOpName());
    return names;
  }
};

using Names = std::vector<std::string>;

TEST_F(BuildTipPanelTest, EachBuildingOffersWhatItIsFor) {
  struct Case {
    int bid;
    Names offered;
  };
  const Case cases[] = {
      {BUILDID::EMBASSY, {"OpUpgrade", "OpHelp", "OpReinforcements", "OpDetails"}},
      {BUILDID::FARM, {"OpUpgrade", "OpCollect", "OpBoostByTool", "OpBoost", "OpDetails"}},
      {BUILDID::DEPOT, {"OpUpgrade", "OpAllianceTreasure", "OpDetails"}},
      {BUILDID::BARRACKS, {"OpSpeedUpByGold", "OpSpeedUpByTool", "OpTrain", "OpDetails"}},
      {BUILDID::MARKET, {"OpSpeedUpByGold", "OpSpeedUpByTool", "OpDetails"}},
      // The workshop has its own daily limit for speed-ups, so its ring doesn't offer them.
      {BUILDID::MATERIAL_WORKSHOP, {"OpMaterialFactory", "OpDetails"}},
      // No upgrade while research is running there.
      {BUILDID::MIRACLE,
       {"OpSpeedUpByGold", "OpSpeedUpByTool", "OpWarTechnology", "OpWarGem", "OpWarGemPalace",
        "OpDetails"}},
  };
  queues::start(gQueueTypeDef::war_tech_research, 7200, {{"technologyID", 26002}});
  for (const Case& c : cases) {
    choose(c.bid);
    EXPECT_EQ(offered(), c.offered) << c.bid;
  }
}

// An upgrade lasts for hours, and an attacked city needs its shield meanwhile.
TEST_F(BuildTipPanelTest, ButtonsWithoutAnAlternativeStayDuringAnUpgrade) {
  module<allianceMgr>().reqQuitAlliance();  // help from allies would close the ring
  struct Case {
    int bid;
    Names offered;
  };
  for (const Case& c : {Case{BUILDID::CASTLE, {"OpCityInfo", "OpCityBuff"}},
                        {BUILDID::WATCH_TOWER, {"OpMilitaryInfo"}},
                        {BUILDID::EMBASSY, {"OpReinforcements"}},
                        {BUILDID::WISHING_WELL, {"OpWish"}},
                        {BUILDID::DRILL_GROUDS, {"OpLimitAttr"}},
                        {BUILDID::MATERIAL_WORKSHOP, {"OpMaterialFactory"}},
                        {BUILDID::MIRACLE, {"OpWarGem", "OpWarGemPalace"}},
                        {BUILDID::HOSTPITAL, {}}}) {
    Names expected{"OpSpeedUpByGold", "OpSpeedUpByTool"};
    expected.insert(expected.end(), c.offered.begin(), c.offered.end());
    expected.push_back("OpDetails");
    playerCity().find(c.bid, 0)->state(BUILD_STATE::UPGRADEING);
    queues::start(gQueueTypeDef::charge_build_queue, 7200, {{"bid", c.bid}, {"iid", 0}});
    step(1.1);  // the workshop is refining, and its new progress bar would close the ring
    choose(c.bid);
    EXPECT_EQ(offered(), expected) << c.bid;
  }
}

TEST_F(BuildTipPanelTest, EachButtonLeadsToItsScreen) {
  struct Case {
    int bid;
    const char *operation, *opened;
  };
  for (const Case& c : {Case{BUILDID::CASTLE, "OpCityInfo", "cityInfoView"},
                        {BUILDID::CASTLE, "OpCityBuff", "citybuffAndinfoView"},
                        {BUILDID::CASTLE, "OpCityDecorate", "castleChangeView"},
                        {BUILDID::CASTLE, "OpBeauty", "beautyView"},
                        {BUILDID::WATCH_TOWER, "OpMilitaryInfo", "watchTowerView"},
                        {BUILDID::DEPOT, "OpAllianceTreasure", "allianceStoreHouseView"},
                        {BUILDID::EVENT_CENTER, "OpDailyreward", "questView.selectPage(3)"},
                        {BUILDID::TROOP_DETAILS, "OpTroopsDetail", "troopFlagView"},
                        {BUILDID::EMBASSY, "OpHelp", "embassyView"},
                        {BUILDID::EMBASSY, "OpReinforcements", "reinforcementsView"},
                        {BUILDID::MARKET, "OpSpeedUpByTool", "commonSpeedUpByItemBox(1200)"},
                        {BUILDID::COLLEGE, "OpResearch", "collegeView"},
                        {BUILDID::COLLEGE, "OpWarTechnology", "warTechnologyView"},
                        {BUILDID::WISHING_WELL, "OpWish", "treasureHuntView"},
                        {BUILDID::STABLES, "OpTrain", "soldiersCampView(116,1)"},
                        {BUILDID::BARRACKS, "OpSpeedUpByTool", "commonSpeedUpByItemBox(1206)"},
                        {BUILDID::FORTRESS, "OpBuild", "soldiersCampView(120,2)"},
                        {BUILDID::DRILL_GROUDS, "OpLimitAttr", "allianceTeamAttrView()"},
                        {BUILDID::DRILL_GROUDS, "OpTroopsPromotion", "troopPromotionView"},
                        {BUILDID::HALL_OF_WAR, "OpAllianceBattle", "allianceWarView"},
                        {BUILDID::HOSTPITAL, "OpHeal", "hospitalView.setLV(12)"},
                        {BUILDID::MATERIAL_WORKSHOP, "OpMaterialFactory", "materialFactoryView"},
                        {BUILDID::MIRACLE, "OpWarGem", "wargemView.switchToTargetType(1)"},
                        {BUILDID::MIRACLE, "OpWarGemPalace", "wargemView.switchToTargetType(3)"}}) {
    VornDGotoCityBuild({{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND}, {"bid", c.bid}});
    step(0.3);
    forget();
    press(c.operation);
    EXPECT_EQ(opened(), c.opened) << c.bid;
    VornDRemoveAllPanelFromManager();
    step(0.1);
  }
  choose(BUILDID::FARM, 2);
  forget();
  press("OpUpgrade");
  EXPECT_EQ(opened(), R"(buildCreateInfoPanel({"bid":201,"iid":2,"index":1102},2))");
}

TEST_F(BuildTipPanelTest, TheCityKeepsItsZoomWhenTheCastleWasDressedUp) {
  play({.edition = "zym"});
  choose(BUILDID::CASTLE);
  const double zoom = city().getMapScale();
  press("OpCityDecorate");
  EXPECT_LT(city().getMapScale(), zoom) << "the castle stands above the screen";
  tap("Button_close");
  step(1);
  EXPECT_NEAR(city().getMapScale(), zoom, 1e-6);
}

// A building with an arrow on its plate can be upgraded now, and so can the one that the quest
// names, even if resources are short.
TEST_F(BuildTipPanelTest, WhatCanBeUpgradedOffersThat) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    const auto offersUpgrade = [&](cityBuilding* building) {
      VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD_TIP_HAND", {{"building", building}});
      step(0.1);
      return ring().getBtnByOpName("OpUpgrade") || ring().getBtnByOpName("OpWar");
    };
    int arrows = 0;
    for (const Value& value : playerCity().getBuildList().values()) {
      const Building record = value;
      cityBuilding* building = city().getBuildingByBuildId(record.bid(), record.iid());
      if (!building->slot(cityBuilding::Slot::Level).at("spriteBuildUp").isVisible()) continue;
      ++arrows;
      EXPECT_TRUE(offersUpgrade(building)) << edition << " " << record.bid();
    }
    EXPECT_GT(arrows, 10);
    for (int id : {gIDDef::WOOD, gIDDef::FOOD}) playerGoods::gain(id, 900 - playerGoods::count(id));
    const cityBase::ProperBuild next = playerCity().getProperBuildIdWhichCanUpgrade();
    EXPECT_TRUE(offersUpgrade(city().getBuildingByBuildId(next.bid, next.iid))) << next.bid;
  }
}

// A war level costs badges as well as resources.
TEST_F(BuildTipPanelTest, AWarLevelIsOfferedOnceItsBadgesAreThere) {
  for (const Value& building : playerCity().getBuildList().values()) Building(building).lv(30);
  for (int id : {gIDDef::WOOD, gIDDef::FOOD}) playerGoods::gain(id, 1e10);
  constexpr int kBadge = gBadgeItemID::COMMON_BADGE_ID;
  playerGoods::gain(kBadge, -playerGoods::count(kBadge));
  step(1.1);
  const Node& arrow = city()
                          .getBuildingByBuildId(BUILDID::MIRACLE)
                          ->slot(cityBuilding::Slot::Level)
                          .at("spriteBuildUp");
  EXPECT_FALSE(arrow.isVisible());
  playerGoods::gain(kBadge, 100);
  step(1.1);
  EXPECT_TRUE(arrow.isVisible());
}

TEST_F(BuildTipPanelTest, AButtonIsPressedByItsNameToo) {
  choose(BUILDID::TURRET);
  tap(ring().getBtnByOpName("OpDetails")->node().at("textBg"));
  step(0.5);
  EXPECT_TRUE(opened().starts_with("buildInfoPanel")) << opened();
}

TEST_F(BuildTipPanelTest, TheButtonsSpreadOnAnArcBelowTheName) {
  choose(BUILDID::EMBASSY);
  const auto& buttons = ring().buttons();
  ASSERT_EQ(buttons.size(), 4u);
  const double x[] = {-162.1, -57.9, 57.9, 162.1}, y[] = {-33.3, -83.5, -83.5, -33.3};
  const int z[] = {-98, -99, -98, -97};
  for (int i = 0; i < 4; ++i) {
    EXPECT_NEAR(buttons[i]->node().x(), x[i], 0.1);
    EXPECT_NEAR(buttons[i]->node().y(), y[i], 0.1);
    EXPECT_EQ(buttons[i]->node().z(), z[i]);
  }
}

TEST_F(BuildTipPanelTest, CollectingBringsTheGoodsOnce) {
  choose(BUILDID::FARM);
  const double before = playerGoods::count(1002);
  press("OpCollect");
  step(1);
  const double after = playerGoods::count(1002);
  EXPECT_NEAR(after - before, 17040, 1000) << "of half an hour, and until the city stood";
  EXPECT_FALSE(city().selected()) << "the ring closes";
  choose(BUILDID::FARM);
  tap(ring().getBtnByOpName("OpCollect")->button());
  step(0.5);
  EXPECT_LT(playerGoods::count(1002) - after, 100);
}

TEST_F(BuildTipPanelTest, ABoostLastsADayAndIsPaidWithAToolOrGold) {
  const double tools = playerGoods::count(501401), gold = playerGoods::count(gIDDef::GOLD);
  const auto left = [](int bid) {
    return playerCity().getBuildCell(bid, 0)->info().boostUntil() - serviceFunctions::systemTime();
  };
  choose(BUILDID::SAWMILL);
  press("OpBoostByTool");
  EXPECT_EQ(playerGoods::count(501401), tools - 1);
  EXPECT_NEAR(left(BUILDID::SAWMILL), 86400, 2);
  choose(BUILDID::SAWMILL);
  EXPECT_FALSE(ring().getBtnByOpName("OpBoostByTool"));
  press("OpBoost");  // a boost is already running
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  choose(BUILDID::FARM);
  press("OpBoost");
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold) << "it is asked for first";
  playerGoods::gain(gIDDef::GOLD, -gold);
  tap("Button_yes");
  EXPECT_TRUE(reads("Get More")) << "gold is offered";
  VornDRemoveAllPanelFromManager();
  playerGoods::gain(gIDDef::GOLD, gold);
  choose(BUILDID::FARM);
  press("OpBoost");
  tap("Button_yes");
  step(0.5);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 60);
  EXPECT_NEAR(left(BUILDID::FARM), 86400, 2);
}

TEST_F(BuildTipPanelTest, APlayerWhoOrdersABoostInBothWaysPaysOnce) {
  const double tools = playerGoods::count(501401), gold = playerGoods::count(gIDDef::GOLD);
  const InGame game(*this);
  replies({.seconds = 4});
  choose(BUILDID::SAWMILL);
  press("OpBoostByTool");
  choose(BUILDID::SAWMILL);
  press("OpBoost");
  tap("Button_yes");
  step(5);
  EXPECT_EQ(playerGoods::count(501401), tools - 1);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  EXPECT_TRUE(reads("is already producing double"));
}

TEST_F(BuildTipPanelTest, ABuildingThatIsChosenAgainOffersNoBoostOnceTheLastOneHolds) {
  const InGame game(*this);
  replies({.seconds = 4});
  choose(BUILDID::SAWMILL);
  press("OpBoostByTool");
  choose(BUILDID::SAWMILL);
  EXPECT_FALSE(reads("Boosted"));
  step(5);
  EXPECT_TRUE(reads("Boosted"));
  const Names now = offered();
  EXPECT_EQ(std::ranges::count(now, "OpBoostByTool"), 0);
}

TEST_F(BuildTipPanelTest, ABuildingThatIsChosenAgainOffersNothingBeyondItsLastLevel) {
  constexpr int hall = cityBuildConstDef::fixedBuildDef::ResurrectionHall;
  for (const bool isPanelOpened : {false, true}) {
    play();
    playerCity().find(hall, 0)->lv(9);
    choose(hall);
    press("OpUpgrade");
    tap("Button_upNow");
    step(1);
    replies({.seconds = 6});
    tap("Button_yes");
    step(1);
    choose(hall);
    if (isPanelOpened) press("OpUpgrade");
    step(6);
    replies({});
    ASSERT_EQ(playerCity().find(hall, 0)->lv(), 10);
    EXPECT_FALSE(isShown("Button_up"));
    if (!isPanelOpened) EXPECT_FALSE(ring().getBtnByOpName("OpUpgrade"));
  }
}

TEST_F(BuildTipPanelTest, AFarmsCharterIsNotSpentOnACrystalMine) {
  ASSERT_GT(playerGoods::count(501501), 0);
  playerCity().getBuildCell(BUILDID::CASTLE, 0)->info().lv(25);
  playerCity().addBuildReq(1118, OPERATE_MODE::IMMEDIATELY, BUILDID::CRYSTAL_MINE);
  step(2);
  choose(BUILDID::CRYSTAL_MINE);
  EXPECT_EQ(offered(), (Names{"OpUpgrade", "OpCollect", "OpBoost", "OpDetails"}));
}

TEST_F(BuildTipPanelTest, TheRingGoesWhenTheWorkOfItsBuildingEnds) {
  choose(BUILDID::MARKET);
  const std::string price = text("textMiddle");
  clock_.step(600);
  step(1.1);
  EXPECT_LT(std::stoi(text("textMiddle")), std::stoi(price));
  const double gold = playerGoods::count(gIDDef::GOLD);
  press("OpSpeedUpByGold");
  tap("Button_yes");
  step(2);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 300);
  EXPECT_EQ(playerCity().getBuildCell(BUILDID::MARKET, 0)->info().lv(), 13);
  EXPECT_FALSE(city().selected());
  // The ring also closes when work ends that can't be sped up.
  choose(BUILDID::MATERIAL_WORKSHOP);
  EXPECT_EQ(std::ranges::count(offered(), "OpUpgrade"), 0);
  clock_.step(700);
  step(2);
  EXPECT_FALSE(city().selected());
  choose(BUILDID::MATERIAL_WORKSHOP);
  EXPECT_EQ(std::ranges::count(offered(), "OpUpgrade"), 1);
  // When the hospital's upgrade ends, the ring closes although soldiers are still being healed: one
  // of its buttons would finish the upgrade for gold.
  playerCity().upgradeBuildReq(playerCity().find(BUILDID::HOSTPITAL, 0)->index(),
                               OPERATE_MODE::NORMAL, BUILDID::HOSTPITAL);
  queues::start(gQueueTypeDef::hostpital_queue, 7200, {{"army", Table{{"404", 10}}}});
  step(2);
  choose(BUILDID::HOSTPITAL);
  queues::shorten(gQueueTypeDef::free_build_queue, 1e9);
  step(2);
  EXPECT_FALSE(city().selected());
}

// The work was ordered earlier, and begins while the building's ring is open.
TEST_F(BuildTipPanelTest, ABuildingWhoseWorkBeginsLateOffersToHurryItAndNoOther) {
  module<allianceMgr>().reqQuitAlliance();  // help from allies would close the ring
  queues::shorten(gQueueTypeDef::free_build_queue, 1e9);
  step(1.5);
  for (const int bid : {BUILDID::FARM, BUILDID::STABLES}) {
    choose(bid);
    EXPECT_EQ(offered()[0], "OpUpgrade");
    if (bid == BUILDID::FARM) {
      playerCity().upgradeBuildReq(playerCity().find(bid, 0)->index(), OPERATE_MODE::NORMAL, bid);
    } else {
      queues::start(gQueueTypeDef::stables_queue, 600,
                    {{"bid", bid}, {"iid", 0}, {"armyid", 401}, {"armycount", 9}});
    }
    step(1.5);
    EXPECT_EQ(offered()[0], "OpSpeedUpByGold") << bid;
  }
}

TEST_F(BuildTipPanelTest, OrdersWithoutAnAnswerAreTold) {
  replies({.isLost = true});
  for (auto [bid, operation] : {std::pair{BUILDID::FARM, "OpCollect"},
                                {BUILDID::FARM, "OpBoostByTool"},
                                {BUILDID::FARM, "OpBoost"},
                                {BUILDID::MARKET, "OpSpeedUpByGold"}}) {
    choose(bid);
    press(operation);
    if (isShown("Button_yes")) tap("Button_yes");
    step(30.5);
    EXPECT_TRUE(reads("No answer came")) << operation;
    VornDRemoveAllPanelFromManager();
    step(4);
  }
}

TEST_F(BuildTipPanelTest, TheRingStaysBehindOnTheWayToTheWorld) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    choose(BUILDID::DEPOT);
    tap("btnWorldCity");
    step(2);
    EXPECT_FALSE(isShown("BuildingNameFrame"));
  }
}

TEST_F(BuildTipPanelTest, TheHandShowsOneOperationOnly) {
  choose(BUILDID::EMBASSY);
  for (int i = 0; i < 2; ++i)
    VornDSendMessage("MESSAGE_SHOW_BUILD_TIP_BUTTON_HAND", {{"btnName", "OpHelp"}});
  step(0.5);
  const auto hands = [&] {
    int count = 0;
    for (const Handle<buildTipButton>& button : ring().buttons())
      for (const Ref<Node>& child : button->node().children())
        count += child->name() == "buildTopTipHand";
    return count;
  };
  EXPECT_EQ(hands(), 1);
  choose(BUILDID::DEPOT);
  EXPECT_EQ(hands(), 0) << "its button stands for something else now";
}

TEST_F(BuildTipPanelTest, AnHourCostsWhatItsKindOfWorkCosts) {
  const std::pair<int, double> prices[] = {{gQueueTypeDef::stables_queue, 164},
                                           {gQueueTypeDef::free_build_queue, 150},
                                           {gQueueTypeDef::forge_equipment, 150},
                                           // The last minutes of research are free.
                                           {gQueueTypeDef::technology_upgrade_queue, 133},
                                           {gQueueTypeDef::stuff_workshop, 30}};
  for (const auto& [qtype, gold] : prices) {
    queues::start(qtype, 3600);
    EXPECT_EQ(module<queueCtrl>().getSpeedUpGold(qtype), gold) << qtype;
  }
}
