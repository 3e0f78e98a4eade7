#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/game/city/buildings/buildCreateInfoPanel.h"
#include "app/game/city/buildings/buildTipPanel.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/scene/cityArt.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/mainCityFunctions.h"
#include "app/state/player/vipLocalData.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "engine/pictures/sprite.h"
#include "gameTest.h"

namespace {
constexpr int kContract = 500501;  // hires a second builder
}

class BuildCreateInfoPanelTest : public GameTest {
 protected:
  void freeBuilders() {
    for (int qtype : {gQueueTypeDef::free_build_queue, gQueueTypeDef::charge_build_queue,
                      gQueueTypeDef::zym_free_build_queue, gQueueTypeDef::zym_charge_build_queue})
      queues::shorten(qtype, 1e9);
    step(2);
  }
  // Taps `operation` in the ring of buttons around the building.
  void openUpgrade(int bid, int iid = 0, std::string_view operation = "OpUpgrade") {
    cityBuilding* building = city().getBuildingByBuildId(bid, iid);
    ASSERT_TRUE(building);
    city().lookAt(*building, {.seconds = 0});
    tap(*building);
    step(1);
    Node* at = &node("BuildingNameFrame");
    while (!at->view<buildTipPanel>()) at = at->parent();
    tap(at->view<buildTipPanel>()->getBtnByOpName(operation)->button());
    step(1);
  }
  void openUpgradeAtOnce(int bid) {
    openPanel("buildCreateInfoPanel",
              {Table{{"bid", bid}, {"iid", 0}, {"index", record(bid).index()}},
               BUILD_OPERATE_TYPE::UPGRADE});
  }
  Building record(int bid, int iid = 0) { return playerCity().getBuildCell(bid, iid)->info(); }
};

TEST_F(BuildCreateInfoPanelTest, ABuilderUpgradesTheBuildingFromItsRing) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    freeBuilders();
    const double wood = playerGoods::count(gIDDef::WOOD), food = playerGoods::count(gIDDef::FOOD);
    openUpgrade(BUILDID::FARM);
    EXPECT_TRUE(reads("19,600") && reads("+1,400"));
    tap("Button_up");
    step(1);
    EXPECT_FALSE(isShown("Button_up")) << "the panel closes";
    EXPECT_EQ(record(BUILDID::FARM).state(), BUILD_STATE::UPGRADEING);
    EXPECT_EQ(playerGoods::count(gIDDef::WOOD), wood - 16300);
    EXPECT_GT(playerGoods::count(gIDDef::FOOD), food + 8000) << "what stood ready is brought in";
  }
}

// The last minutes of any work are free to skip. The first VIP levels don't make that time longer,
// so the screen names the next level that does.
TEST_F(BuildCreateInfoPanelTest, MoreFreeTimeIsPromisedOfTheVipLevelThatBringsIt) {
  for (const auto& [vipLv, next] : {std::pair{1, 7}, {6, 7}, {8, 9}}) {
    records("vip").set("point", vipLocalData::pointsOfLevel(vipLv));
    openPanel("freeTimeSourceView");
    step(0.5);
    const std::string badge = static_cast<Image&>(node("img_source")).frameName();
    EXPECT_EQ(badge, "icon_vip_" + std::to_string(next) + ".png") << vipLv;
    VornDRemoveAllPanelFromManager();
  }
}

// Each edition's city has buildings that the other's never gets.
TEST_F(BuildCreateInfoPanelTest, TheCastlePromisesOnlyWhatTheCityHasAPlaceFor) {
  for (const auto& [edition, opened] :
       {std::pair{"kest", "Wishing Well"}, {"zym", "Siege Workshop"}}) {
    play({.edition = edition});
    record(BUILDID::CASTLE).lv(7);
    openUpgradeAtOnce(BUILDID::CASTLE);
    step(0.5);
    tap("Button_unlocked");
    step(0.5);
    EXPECT_TRUE(reads(opened));
  }
}

TEST_F(BuildCreateInfoPanelTest, AtOnceForGoldItGoesOnWithTheNextLevel) {
  openUpgrade(BUILDID::FARM);
  const double gold = playerGoods::count(gIDDef::GOLD), wood = playerGoods::count(gIDDef::WOOD);
  tap("Button_upNow");
  step(1);
  replies({.seconds = 3});
  tap(i18n("common_text_378"));
  step(1);
  EXPECT_FALSE(static_cast<Button&>(node("Button_up")).isEnabled()) << "the next costs more";
  step(3);
  EXPECT_TRUE(static_cast<Button&>(node("Button_up")).isEnabled());
  replies({});
  EXPECT_EQ(record(BUILDID::FARM).lv(), 15);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 103);
  EXPECT_EQ(playerGoods::count(gIDDef::WOOD), wood - 16300);
  EXPECT_EQ(text("Text_nextLv"), "Next: level 16");
}

// With no wood and food in store, the whole price is paid in gold.
TEST_F(BuildCreateInfoPanelTest, AtOnceForGoldItGoesOnToTheLastLevel) {
  for (int id : {gIDDef::WOOD, gIDDef::FOOD}) playerGoods::gain(id, -playerGoods::count(id));
  constexpr int hall = cityBuildConstDef::fixedBuildDef::ResurrectionHall;
  record(hall).lv(8);
  openUpgradeAtOnce(hall);
  for (int lv : {9, 10}) {
    step(1);
    EXPECT_EQ(text("Text_nextLv"), "Next: level " + std::to_string(lv));
    tap("Button_upNow");
    step(1);
    tap(i18n("common_text_378"));
  }
  step(1);
  EXPECT_EQ(record(hall).lv(), 10);
  EXPECT_FALSE(isShown("Button_upNow")) << "there is no further one";
}

TEST_F(BuildCreateInfoPanelTest,
       APlayerWhoseNextLevelHasComeUnheardCanUpgradeWhatTheOneAfterItNeeds) {
  freeBuilders();
  record(BUILDID::WALLS).lv(16);
  openUpgradeAtOnce(BUILDID::CASTLE);
  replies({.isAnswerLost = true});
  tap("Button_upNow");
  step(1);
  tap(i18n("common_text_378"));
  step(2);
  tap(beside("Walls level 17", "Button_jump"));
  step(1);
  EXPECT_EQ(text("Text_nextLv"), "Next: level 17");
  EXPECT_TRUE(static_cast<Button&>(node("Button_up")).isEnabled());
}

// The answer to the castle's order is lost. The client stops waiting for it while the walls' order
// is on its way, and must go on waiting for the walls.
TEST_F(BuildCreateInfoPanelTest, ALostOrderForOneBuildingDoesNotEndTheWaitForAnother) {
  freeBuilders();
  record(BUILDID::WALLS).lv(16);
  openUpgradeAtOnce(BUILDID::CASTLE);
  const auto upgradeNow = [this] {
    tap("Button_upNow");
    step(1);
    tap(i18n("common_text_378"));
    step(2);
  };
  replies({.isAnswerLost = true});
  upgradeNow();
  tap(beside("Walls level 17", "Button_jump"));
  step(20);
  replies({.seconds = 15});
  upgradeNow();
  step(10);
  EXPECT_EQ(text("Text_nextLv"), "Next: level 17");
  EXPECT_FALSE(static_cast<Button&>(node("Button_upNow")).isEnabled()) << "the next costs more";
  step(5);
  EXPECT_EQ(text("Text_nextLv"), "Next: level 18");
}

TEST_F(BuildCreateInfoPanelTest, TheDialFollowsTheWarLevel) {
  record(BUILDID::CASTLE).lv(30);
  openUpgradeAtOnce(BUILDID::MIRACLE);
  step(2);
  EXPECT_EQ(text("Text_warPro"), "60%");
  tap("Button_upNow");
  step(1);
  tap(i18n("common_text_378"));
  step(2);
  EXPECT_EQ(text("Text_warPro"), "70%");
}

// The Pyramid Gate is at the lower edge of the city, where a high screen could show more than the
// ground.
TEST_F(BuildCreateInfoPanelTest, TheDialStandsAroundItsBuildingOnHighScreensToo) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition, .height = 1386});
    openUpgrade(BUILDID::MIRACLE, 0, "OpWar");
    const cityBuilding& wonder = *city().getBuildingByBuildId(BUILDID::MIRACLE);
    const double middle = wonder.parent()->toWorld(wonder.middle()).y;
    EXPECT_NEAR(middle, node("Node_war").toWorld(Point{}).y, 5) << edition;
    tap("Button_close");
    step(1);
    EXPECT_LE(city().pane().fromMap({0, cityArt::kGround.y}).y, 0) << "the ground fills the screen";
  }
}

TEST_F(BuildCreateInfoPanelTest, APlayerWhoLacksWarBadgesReadsWhereToFindThemAndCanBuyThem) {
  constexpr int kBadge = gBadgeItemID::ADVANCED_BADGE_ID;
  freeBuilders();
  record(BUILDID::CASTLE).lv(30);
  record(BUILDID::MIRACLE).lv(50);
  playerGoods::gain(kBadge, -playerGoods::count(kBadge));
  openUpgradeAtOnce(BUILDID::MIRACLE);
  step(1);
  tap(beside("Advanced War Badge   0/1", "Button_jump"));
  step(1);
  EXPECT_TRUE(reads(i18n("tool_source_others")));
  tap("Button_close");
  step(1);
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_up");
  step(1);
  tap("Button_now");
  step(1);
  EXPECT_EQ(record(BUILDID::MIRACLE).state(), BUILD_STATE::UPGRADEING);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 25);
}

TEST_F(BuildCreateInfoPanelTest, AnUnmetConditionLeadsToItsBuilding) {
  openUpgrade(BUILDID::CASTLE);
  EXPECT_FALSE(static_cast<Button&>(node("Button_up")).isEnabled());
  tap(beside("Walls level 16", "Button_jump"));
  step(1);
  EXPECT_TRUE(reads(i18n("build_value_defence")));
  EXPECT_EQ(text("Text_nextLv"), "Next: level 16");
}

TEST_F(BuildCreateInfoPanelTest, WhatIsMissingIsOfferedForGold) {
  freeBuilders();
  playerGoods::gain(gIDDef::WOOD, 10000 - playerGoods::count(gIDDef::WOOD));
  openUpgrade(BUILDID::FARM);
  forget();
  tap("Button_up");
  step(1);
  const auto offers = opened("buildCreateResBuy");
  ASSERT_EQ(offers.size(), 1u);
  EXPECT_EQ(offers[0][0]["retCostRes"][1]["rescount"], 6300);
  EXPECT_EQ(offers[0][0]["resToGold"], 26);
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_now");
  step(1);
  EXPECT_EQ(record(BUILDID::FARM).state(), BUILD_STATE::UPGRADEING);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 26);
  EXPECT_EQ(playerGoods::count(gIDDef::WOOD), 0);
}

TEST_F(BuildCreateInfoPanelTest, ALuckyDayCoversWhatIsShortOfTheFullPrice) {
  freeBuilders();
  module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::BUILD_UPGRADE);
  playerGoods::gain(gIDDef::WOOD, 16200 - playerGoods::count(gIDDef::WOOD));
  EXPECT_TRUE(buildLogic::isCanUpgrade(BUILDID::FARM, record(BUILDID::FARM).iid()))
      << "the city marks it";
  openUpgrade(BUILDID::FARM);
  EXPECT_TRUE(isShown("Text_luckyDay"));
  tap("Button_up");
  step(1);
  EXPECT_EQ(record(BUILDID::FARM).state(), BUILD_STATE::UPGRADEING);
}

// VIP time makes building faster, so finishing at once costs less.
TEST_F(BuildCreateInfoPanelTest, ThePriceIsTrueAlsoWhenVipTimeEnds) {
  freeBuilders();
  records("vip").set("activeUntil", serviceFunctions::systemTime() + 5);
  openUpgrade(BUILDID::FARM);
  const std::string withVip = text("Text_goldNow");
  tap("Button_upNow");
  step(6);
  const std::string price = text("Text_goldNow");
  EXPECT_NE(price, withVip);
  EXPECT_FALSE(reads(withVip)) << "neither on the screen nor in its question";
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_yes");
  step(1);
  EXPECT_EQ(Value(gold - playerGoods::count(gIDDef::GOLD)).text(), price);
}

TEST_F(BuildCreateInfoPanelTest, BusyBuildersAreTold) {
  freeBuilders();
  for (int iid : {1, 2}) {
    openUpgrade(BUILDID::FARM, iid);
    tap("Button_up");
    step(1);
  }
  openUpgrade(BUILDID::FARM);
  forget();
  tap("Button_up");
  step(0.5);
  const bool isTold = reads(i18n("common_text_743")) || opened() == "buildQueueSourceView";
  EXPECT_TRUE(isTold);
  EXPECT_EQ(record(BUILDID::FARM).state(), BUILD_STATE::NORMAL);
}

TEST_F(BuildCreateInfoPanelTest, AnUpgradeThatHasBegunIsNotReportedAsLost) {
  for (const bool isAtOnce : {false, true}) {
    for (const bool isDone : {false, true}) {
      play();
      freeBuilders();
      openUpgrade(BUILDID::FARM);
      replies({.isLost = !isDone, .isAnswerLost = isDone});
      tap(isAtOnce ? "Button_upNow" : "Button_up");
      step(0.5);
      if (isAtOnce) tap(i18n("common_text_378"));
      step(30);
      EXPECT_EQ(reads("No answer came."), !isDone) << isAtOnce;
      replies({});
    }
  }
}

TEST_F(BuildCreateInfoPanelTest, AnUpgradeThatBeginsLateIsNotOfferedAgain) {
  freeBuilders();
  openUpgrade(BUILDID::STABLES);
  module<armyCtrl>().trainArmyReq(BUILDID::STABLES, 503, 60, OPERATE_MODE::NORMAL);
  step(1);
  EXPECT_FALSE(isShown("Button_up")) << "they train there first";
  replies({.seconds = 8});
  for (int i = 0; i < 2; ++i) {
    openUpgrade(BUILDID::EMBASSY);
    if (i == 0) tap("Button_up");
    step(1);
  }
  EXPECT_TRUE(isShown("Button_up"));
  step(8);
  EXPECT_FALSE(isShown("Button_up")) << "the embassy rises already";
  for (int i = 0; i < 2; ++i) {
    openPanel("buildCreatePanel", {BUILD_TYPE::OUTER, 1118, BUILDID::FARM});
    step(1);
    tap("Button_build");
    step(1);
    if (i == 0) tap("Button_up");
  }
  step(8);
  EXPECT_FALSE(isShown("Button_up") || isShown("Button_build")) << "a farm stands there";
  for (int i = 0; i < 2; ++i) {
    openPanel("buildCreateInfoPanel", {4, BUILD_OPERATE_TYPE::UNLOCK});
    step(1);
    if (i == 0) tap("Button_up");
  }
  step(8);
  EXPECT_FALSE(isShown("Button_up")) << "the ground is open";
}

TEST_F(BuildCreateInfoPanelTest, ABuildingThatHasJustBeenMovedIsUpgradedAndNoOther) {
  for (const double pause : {0, 7}) {
    play();
    freeBuilders();
    const InGame running(*this);
    const Building farm = record(BUILDID::FARM), other = record(BUILDID::FARM, 3);
    replies({.seconds = 5});
    playerCity().exchangePlacesReq(farm, other);
    openUpgrade(BUILDID::FARM);
    step(pause);
    tap("Button_up");
    step(8);
    EXPECT_EQ(farm.state(), BUILD_STATE::UPGRADEING) << pause;
    EXPECT_EQ(other.state(), BUILD_STATE::NORMAL) << pause;
    replies({});
  }
}

// The panel offers the hospital's upgrade while a builder starts at a farm.
TEST_F(BuildCreateInfoPanelTest, WorkElsewhereLeavesThePanelOpen) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    freeBuilders();
    openUpgrade(BUILDID::HOSTPITAL);
    playerCity().upgradeBuildReq(record(BUILDID::FARM).index(), OPERATE_MODE::NORMAL,
                                 BUILDID::FARM);
    step(1);
    EXPECT_EQ(record(BUILDID::FARM).state(), BUILD_STATE::UPGRADEING);
    EXPECT_TRUE(isShown("Button_up"));
  }
}

TEST_F(BuildCreateInfoPanelTest, NobodyPaysForASecondBuilderOnceTheFirstIsFree) {
  freeBuilders();
  queues::shorten(gQueueTypeDef::zym_build_tracker_time, 1e9);
  playerGoods::gain(kContract, -playerGoods::count(kContract));
  playerCity().upgradeBuildReq(record(BUILDID::FARM, 1).index(), OPERATE_MODE::NORMAL,
                               BUILDID::FARM);
  openUpgrade(BUILDID::FARM);
  tap("Button_up");
  step(1);
  tap("Button_go_2");
  step(0.5);
  ASSERT_TRUE(reads("Hire the second builder"));
  freeBuilders();
  tap("Button_up");
  step(1);
  EXPECT_EQ(record(BUILDID::FARM).state(), BUILD_STATE::UPGRADEING);
}

TEST_F(BuildCreateInfoPanelTest, ABusyBuilderIsInTheWayOnlyWhileWhatHeBuildsIsNeeded) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    for (const auto& [busy, isInTheWay] :
         {std::pair{BUILDID::FARM, false}, {BUILDID::CASTLE, true}}) {
      freeBuilders();
      queues::start(gGetFreeBuildQueueType(), 7200, {{"bid", busy}, {"iid", 0}});
      openUpgradeAtOnce(BUILDID::WALLS);
      step(0.5);
      EXPECT_EQ(reads("Upgrading"), isInTheWay) << edition << busy;
      VornDRemoveAllPanelFromManager();
    }
  }
}

TEST_F(BuildCreateInfoPanelTest, BusyBuildersAreNotInTheWayOfUnlocking) {
  freeBuilders();
  for (int qtype : {gGetFreeBuildQueueType(), gGetChargeBuildQueueType()})
    queues::start(qtype, 7200, {{"bid", BUILDID::CASTLE}, {"iid", 0}});
  record(BUILDID::COLLEGE).state(BUILD_STATE::LOCK);
  openPanel(
      "buildCreateInfoPanel",
      {Table{{"bid", BUILDID::COLLEGE}, {"iid", 0}, {"index", record(BUILDID::COLLEGE).index()}},
       BUILD_OPERATE_TYPE::UNLOCK_BUILD});
  step(0.5);
  EXPECT_FALSE(reads("Upgrading"));
  tap("Button_up");
  step(1);
  EXPECT_EQ(record(BUILDID::COLLEGE).state(), BUILD_STATE::NORMAL);
}

TEST_F(BuildCreateInfoPanelTest, APlayerWhoHasOneBuilderAndOrdersTwoWorksReadsThatAllAreBusy) {
  freeBuilders();
  queues::shorten(gQueueTypeDef::zym_build_tracker_time, 1e9);
  replies({.seconds = 5});
  for (int iid : {0, 1}) {
    openUpgrade(BUILDID::FARM, iid);
    tap("Button_up");
  }
  step(6);
  EXPECT_TRUE(reads(i18n("error_1001")));
}

TEST_F(BuildCreateInfoPanelTest, ABuilderMayBeDoneAMomentBeforeTheCityKnows) {
  playerCity().upgradeBuildReq(record(BUILDID::FARM, 1).index(), OPERATE_MODE::NORMAL,
                               BUILDID::FARM);
  const auto work = [&] { return module<queueCtrl>().queryQueue(gQueueTypeDef::free_build_queue); };
  step(0.5);
  ASSERT_TRUE(work() && module<queueCtrl>().queryQueue(gQueueTypeDef::charge_build_queue));
  work()->finishTime(serviceFunctions::systemTime());
  ASSERT_TRUE(work());
  openUpgradeAtOnce(BUILDID::FARM);
  EXPECT_TRUE(reads("00:00:00")) << "the finished work, until the city has heard of it";
  step(2);
  EXPECT_FALSE(work());
  EXPECT_FALSE(reads("00:00:00"));
}
