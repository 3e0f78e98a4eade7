#include "app/common/language/valueTexts.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildMoreInfoRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/settingCtrl.h"
#include "gameTest.h"

class BuildInfoPanelTest : public GameTest {
 protected:
  void freeBuilders() {
    for (int qtype : {gQueueTypeDef::free_build_queue, gQueueTypeDef::charge_build_queue})
      queues::shorten(qtype, 1e9);
    step(2);
  }
  void openInfo(int bid, int btype, int state = BUILD_STATE::NORMAL) {
    openPanel("buildInfoPanel",
              {Table{{"bid", bid}, {"iid", 0}, {"btype", btype}, {"bstate", state}}});
    step(0.5);
  }
  Building record(int bid) { return playerCity().getBuildCell(bid, 0)->info(); }
};

TEST_F(BuildInfoPanelTest, ALowBuildingIsDemolishedAfterOneQuestion) {
  freeBuilders();
  // The second password only protects buildings of high levels.
  module<settingCtrl>().reqSetSecondaryPassword("123456");
  openInfo(BUILDID::FARM, BUILD_TYPE::OUTER);
  tap("Demolish");
  step(0.5);
  EXPECT_EQ(record(BUILDID::FARM).state(), BUILD_STATE::NORMAL);
  const double food = playerGoods::count(gIDDef::FOOD),
               waiting = playerCity().harvestOf(record(BUILDID::FARM));
  ASSERT_GT(waiting, 0);
  tap("Confirm");
  step(1);
  EXPECT_EQ(record(BUILDID::FARM).state(), BUILD_STATE::DEMOLISHING);
  EXPECT_FALSE(isShown("Button_more"));
  freeBuilders();
  EXPECT_GE(playerGoods::count(gIDDef::FOOD), food + waiting) << "nothing goes with the farm";
}

TEST_F(BuildInfoPanelTest, NobodyIsAskedAboutABuildingThatIsGone) {
  freeBuilders();
  playerCity().demolishBuildReq(record(BUILDID::FARM).index(), {});
  openInfo(BUILDID::FARM, BUILD_TYPE::OUTER, BUILD_STATE::DEMOLISHING);
  tap("Stop demolition");
  step(0.5);
  EXPECT_TRUE(isShown("Button_yes"));
  freeBuilders();
  EXPECT_FALSE(isShown("Button_yes"));
}

TEST_F(BuildInfoPanelTest, OrdersForBuildingsThatHaveJustBeenMovedAffectNoOthers) {
  freeBuilders();
  const InGame running(*this);
  const Building farm = record(BUILDID::FARM), sawmill = record(BUILDID::SAWMILL);
  const double food = playerGoods::count(gIDDef::FOOD);
  playerCity().exchangePlacesReq(farm, sawmill);
  playerCity().harvestReq(farm);
  playerCity().demolishBuildReq(sawmill.index(), {});
  step(0.5);
  EXPECT_GT(playerGoods::count(gIDDef::FOOD), food);
  EXPECT_EQ(farm.state(), BUILD_STATE::NORMAL);
  EXPECT_EQ(sawmill.state(), BUILD_STATE::DEMOLISHING);
}

TEST_F(BuildInfoPanelTest, APlayerWhoMovesABuildingIsStillToldOfItsLostOrder) {
  const InGame running(*this);
  const Building farm = record(BUILDID::FARM);
  replies({.isLost = true});
  playerCity().upgradeBuildReq(farm.index(), OPERATE_MODE::NORMAL, BUILDID::FARM);
  replies({});
  playerCity().exchangePlacesReq(farm, playerCity().getBuildCell(BUILDID::FARM, 3)->info());
  step(30.5);
  EXPECT_TRUE(reads("No answer came"));
}

TEST_F(BuildInfoPanelTest, AHighOneFallsOnlyByTheSecondButton) {
  freeBuilders();
  record(BUILDID::FARM).lv(21);
  ASSERT_FALSE(module<settingCtrl>().checkHaveSecondaryPassword());
  for (const bool isChosen : {false, true}) {
    openInfo(BUILDID::FARM, BUILD_TYPE::OUTER);
    tap("Demolish");
    step(0.5);
    tap("Confirm");
    step(0.5);
    if (isChosen) {
      tap("Not Now");
    } else {
      tapAt({320, 1100});  // outside the message box
    }
    step(1);
    EXPECT_EQ(record(BUILDID::FARM).state(),
              isChosen ? BUILD_STATE::DEMOLISHING : BUILD_STATE::NORMAL);
    if (!isChosen) tap("Button_close");
    step(0.5);
  }
}

TEST_F(BuildInfoPanelTest, ALongWorkTakesMoreThanOneContract) {
  constexpr int kContract = 500501;  // a builder for eight hours
  queues::shorten(gQueueTypeDef::zym_build_tracker_time, 1e9);
  playerGoods::gain(kContract, 2 - playerGoods::count(kContract));
  record(BUILDID::FARM).lv(25);
  openInfo(BUILDID::FARM, BUILD_TYPE::OUTER);
  tap("Button_cancel");
  step(0.5);
  tap("Button_yes");
  for (const int left : {1, 0}) {
    step(1);
    tap("Button_go_2");
    step(1);
    EXPECT_EQ(playerGoods::count(kContract), left);
    EXPECT_EQ(isShown("Button_go_2"), left > 0) << "he would leave too early";
  }
}

// Half of the cost comes back.
TEST_F(BuildInfoPanelTest, UpgradesAndTrainingCanBeGivenUp) {
  freeBuilders();
  const double wood = playerGoods::count(gIDDef::WOOD);
  playerCity().upgradeBuildReq(record(BUILDID::FARM).index(), OPERATE_MODE::NORMAL, BUILDID::FARM);
  module<armyCtrl>().trainArmyReq(BUILDID::STABLES, 503, 100, OPERATE_MODE::NORMAL);
  step(0.5);
  EXPECT_EQ(playerGoods::count(gIDDef::WOOD), wood - 16300 - 4800);
  openInfo(BUILDID::FARM, BUILD_TYPE::OUTER, BUILD_STATE::UPGRADEING);
  tap("Button_cancel");
  step(0.5);
  tap("Confirm");
  step(1);
  EXPECT_EQ(record(BUILDID::FARM).state(), BUILD_STATE::NORMAL);
  EXPECT_EQ(record(BUILDID::FARM).lv(), 14);
  EXPECT_EQ(playerGoods::count(gIDDef::WOOD), wood - 8150 - 4800);
  ASSERT_TRUE(module<queueCtrl>().queryQueue(gQueueTypeDef::barracks_queue));
  openInfo(BUILDID::STABLES, BUILD_TYPE::INNER);
  tap("Stop training");
  step(0.5);
  tap("Confirm");
  step(1);
  EXPECT_FALSE(module<queueCtrl>().queryQueue(gQueueTypeDef::stables_queue));
  EXPECT_TRUE(module<queueCtrl>().queryQueue(gQueueTypeDef::barracks_queue)) << "another's work";
  EXPECT_EQ(playerGoods::count(gIDDef::WOOD), wood - 8150 - 2400);
}

TEST_F(BuildInfoPanelTest, AnUpgradeThatBeginsLateCanBeStopped) {
  freeBuilders();
  openInfo(BUILDID::FARM, BUILD_TYPE::OUTER);
  tap("Demolish");
  playerCity().upgradeBuildReq(record(BUILDID::FARM).index(), OPERATE_MODE::NORMAL, BUILDID::FARM);
  step(0.5);
  EXPECT_FALSE(isShown("Button_yes")) << "the farm rises already";
  EXPECT_EQ(text("Button_cancel"), "Stop upgrade");
}

TEST_F(BuildInfoPanelTest, ResearchForTheWarIsDoneInTheWonder) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    const double badges = playerGoods::count(gBadgeItemID::SCIENCE_BADGE_ID);
    module<technologyCtrl>().research(26002, UPGRADE_CONDITION::RESOURCES_ENOUGH, {});
    step(1.1);
    const Node& bar =
        city().getBuildingByBuildId(BUILDID::MIRACLE)->slot(cityBuilding::Slot::Progress);
    EXPECT_TRUE(reads("War Banners")) << edition;
    EXPECT_EQ(playerGoods::count(gBadgeItemID::SCIENCE_BADGE_ID), badges - 4);
    openInfo(BUILDID::MIRACLE, BUILD_TYPE::INNER);
    tap("Stop research");
    step(0.5);
    EXPECT_TRUE(reads("Stop the war research?"));
    tap("Confirm");
    step(1);
    EXPECT_FALSE(module<queueCtrl>().queryQueue(gQueueTypeDef::war_tech_research));
    EXPECT_TRUE(bar.children().empty());
    EXPECT_EQ(playerGoods::count(gBadgeItemID::SCIENCE_BADGE_ID), badges - 2);
  }
}

// The question promises half of the cost; for a single badge that is the whole badge.
TEST_F(BuildInfoPanelTest, APlayerWhoGivesUpAResearchGetsItsOnlyBadgeBack) {
  const double badges = playerGoods::count(gBadgeItemID::SCIENCE_BADGE_ID);
  module<technologyCtrl>().research(26004, UPGRADE_CONDITION::RESOURCES_ENOUGH, {});
  EXPECT_EQ(playerGoods::count(gBadgeItemID::SCIENCE_BADGE_ID), badges - 1);
  module<technologyCtrl>().cancleTechnology(gQueueTypeDef::war_tech_research);
  EXPECT_EQ(playerGoods::count(gBadgeItemID::SCIENCE_BADGE_ID), badges);
}

TEST_F(BuildInfoPanelTest, TheLevelsOfABuildingAreDescribedBeforeItHasAny) {
  openPanel("buildMoreInfoPanel", {Table{{"bid", BUILDID::MIRACLE}, {"blv", 12}}});
  step(0.5);
  EXPECT_TRUE(isShown("Text_des"));
}

TEST_F(BuildInfoPanelTest, TheCastleMovesBuildingsAndOthersOfferNothing) {
  // The workshop is working, the embassy is idle.
  for (int bid : {BUILDID::MATERIAL_WORKSHOP, BUILDID::EMBASSY}) {
    openInfo(bid, BUILD_TYPE::INNER);
    EXPECT_FALSE(isShown("Button_cancel")) << bid;
  }
  EXPECT_EQ(node("Button_more").x(), 320);
  forget();
  tap("Button_more");
  EXPECT_EQ(opened(), R"(buildMoreInfoPanel({"bid":111,"blv":11}))");
  tap("Button_close");
  step(0.5);
  tap("Button_close");
  step(0.5);
  openInfo(BUILDID::CASTLE, BUILD_TYPE::INNER);
  tap("Button_cancel");
  step(0.5);
  EXPECT_TRUE(city().isMoveMode());
}

TEST_F(BuildInfoPanelTest, TheDepotTellsWhatItKeepsOfEachResource) {
  openInfo(BUILDID::DEPOT, BUILD_TYPE::INNER);
  EXPECT_EQ(text(beside("Iron", "Text_value")), "39,000");
  EXPECT_EQ(playerCity().getSafeRes(gIDDef::IRON), 39000 + 7020);
  EXPECT_TRUE(reads("+7,020"));
}

// The panel shows the numbers that the game calculates with.
TEST_F(BuildInfoPanelTest, ABuildingTellsWhatItGivesAndWhatItsNextLevelAdds) {
  openInfo(BUILDID::EMBASSY, BUILD_TYPE::INNER);
  EXPECT_EQ(text(beside("Reinforcements", "Text_value")), "55,000");
  EXPECT_EQ(buildLogic::getEmbassyReinforcements().total, 55000);
  openInfo(BUILDID::MARKET, BUILD_TYPE::INNER);
  EXPECT_EQ(text(beside("Tax", "Text_value")), "18%");
  EXPECT_EQ(buildLogic::getMarketRate().total, 0.18);
  tap(beside("Load", "Button_help"));
  step(0.5);
  EXPECT_TRUE(reads("How much the market's carts carry"));
  record(BUILDID::ELITE_PALACE).lv(6);
  openInfo(BUILDID::ELITE_PALACE, BUILD_TYPE::INNER);
  EXPECT_EQ(text(beside("Capacity", "Text_value")), "3,000");
  tap(beside("Capacity", "Button_help"));
  step(0.5);
  EXPECT_TRUE(reads("How many elite soldiers you can have"));

  const double most = armyLogic::getMaxTrainCount(BUILDID::RANGE).total;
  const Table tent = buildMoreInfoRead::getUpgradeInfoData(BUILDID::MILITARY_TENT, 0);
  EXPECT_EQ(tent[1]["value"], "+720");
  EXPECT_EQ(tent[1]["plusValue"], " +60");
  record(BUILDID::MILITARY_TENT).lv(13);
  EXPECT_NEAR(armyLogic::getMaxTrainCount(BUILDID::RANGE).total,
              most + 60 * (1 + bonusOf(PlayerBonus::Training)), 1);
}

// The table counts war levels from 1, as the plate on the building does.
TEST_F(BuildInfoPanelTest, WarLevelsAreToldByTheirNumber) {
  const Table rows = buildMoreInfoRead::getMoreInfoData(BUILDID::MIRACLE);
  EXPECT_EQ(rows.size(), 11) << "the titles and ten levels";
  EXPECT_EQ(rows[2][1]["text"], "1");
  EXPECT_EQ(rows[2][2]["text"].text(), leftToRight("+8%")) << "what its fortieth level brings";
  EXPECT_EQ(rows[2][3]["text"], "805") << "its power";
}
