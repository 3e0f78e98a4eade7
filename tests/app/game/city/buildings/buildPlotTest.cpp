#include "app/common/panels/backKey.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/city/cityBase.h"
#include "engine/widgets/button.h"
#include "gameTest.h"

class BuildPlotTest : public GameTest {
 protected:
  void freeBuilders() {
    for (int qtype : {gQueueTypeDef::free_build_queue, gQueueTypeDef::charge_build_queue})
      queues::shorten(qtype, 1e9);
    step(2);
  }
  Building record(int bid, int iid = 0) { return playerCity().getBuildCell(bid, iid)->info(); }
};

// A farm costs 120 wood. Missing wood is bought for gold.
TEST_F(BuildPlotTest, AFarmIsBuiltOnAFreePlot) {
  for (const auto& [wood, gold] : {std::pair{1000.0, 0.0}, {50.0, 2.0}}) {
    play();
    freeBuilders();
    playerGoods::gain(gIDDef::WOOD, wood - playerGoods::count(gIDDef::WOOD));
    const double owned = playerGoods::count(gIDDef::GOLD);
    auto list = VornDCreatePanel("buildCreatePanel");
    list->call("setBuildTypeAndData", {BUILD_TYPE::OUTER, 1118, BUILDID::FARM});
    list->show();
    step(1);
    EXPECT_EQ(text("Text_count"), "Built: 4/8");
    tap("Button_build");
    step(1);
    tap("Button_up");
    step(1);
    if (gold) tap("Button_now");
    step(1);
    EXPECT_FALSE(isShown("Button_build")) << "the list closes, too";
    ASSERT_EQ(playerCity().getBuildCount(BUILDID::FARM), 5);
    EXPECT_EQ(record(BUILDID::FARM, 4).index(), 1118);
    EXPECT_EQ(record(BUILDID::FARM, 4).state(), BUILD_STATE::BUILDING);
    EXPECT_EQ(playerGoods::count(gIDDef::WOOD), gold ? 0 : 880);
    EXPECT_EQ(playerGoods::count(gIDDef::GOLD), owned - gold);
  }
}

TEST_F(BuildPlotTest, APlayerWhoHiresABuilderIsThenOfferedTheMissingWood) {
  queues::shorten(gQueueTypeDef::zym_build_tracker_time, 1e9);
  playerGoods::gain(gIDDef::WOOD, -playerGoods::count(gIDDef::WOOD));
  openPanel("buildCreatePanel", {BUILD_TYPE::OUTER, 1118, BUILDID::FARM});
  step(1);
  tap("Button_build");
  step(1);
  tap("Button_up");
  step(1);
  tap("Button_go_2");  // hires a builder with a contract
  step(1);
  tap("Button_now");
  step(1);
  EXPECT_EQ(playerCity().getBuildCount(BUILDID::FARM), 5);
}

TEST_F(BuildPlotTest, ATapChoosesAnotherBuilding) {
  openPanel("buildCreatePanel", {BUILD_TYPE::OUTER, 1118, BUILDID::FARM});
  step(1);
  tap("Sawmill");
  step(1);
  EXPECT_EQ(text("Text_des"), "Cuts wood.");
}

TEST_F(BuildPlotTest, ADragChoosesAnotherBuildingAlsoBelowACallToARally) {
  openPanel("buildCreatePanel", {BUILD_TYPE::OUTER, 1118, BUILDID::FARM});
  step(1);
  open("allianceWarJijieTip");
  step(1);
  drag(node("ListView_build"), {-130, 0});
  step(2);
  EXPECT_TRUE(isShown("Button_join"));
  EXPECT_EQ(text("Text_des"), "Digs for mithril.");
}

// The player taps "Build" while the list is still turning, and then closes the panel that opens.
TEST_F(BuildPlotTest, TheListStopsAtWhatIsBuilt) {
  openPanel("buildCreatePanel", {BUILD_TYPE::OUTER, 1118, BUILDID::FARM});
  step(1);
  drag(node("ListView_build"), {-130, 0});
  tap("Button_build");
  step(1);
  pressBackKey();
  step(1);
  EXPECT_EQ(text("Text_des"), "Digs for iron.");
  EXPECT_NEAR(beside("Iron Mine", "Text_name").toWorldFromAnchor({0, 0}).x, 320, 1);
}

TEST_F(BuildPlotTest, WhatCantBeBuiltYetLeadsToItsCondition) {
  auto list = VornDCreatePanel("buildCreatePanel");
  list->call("setBuildTypeAndData", {BUILD_TYPE::OUTER, 1118, BUILDID::CRYSTAL_MINE});
  list->show();
  step(1);
  EXPECT_EQ(text("Text_need"), "Needs Castle level 25");
  forget();
  tap("Button_jump");
  step(1);
  EXPECT_EQ(opened("buildCreateInfoPanel").size(), 1u);
  EXPECT_FALSE(isShown("ListView_build"));
}

TEST_F(BuildPlotTest, ALockedBuildingIsUnlocked) {
  for (const ReplyWay& way : {ReplyWay{.isLost = true}, {.isAnswerLost = true}, {}}) {
    play();
    ASSERT_EQ(record(BUILDID::ELITE_PALACE).state(), BUILD_STATE::LOCK);
    cityBuilding* palace = city().getBuildingByBuildId(BUILDID::ELITE_PALACE);
    city().lookAt(*palace, {.seconds = 0});
    tap(*palace);
    step(1);
    replies(way);
    const double wood = playerGoods::count(gIDDef::WOOD);
    tap("btnUnlock");
    step(1);
    EXPECT_EQ(isShown("btnUnlock"), way.isLost) << "what is open isn't offered once more";
    step(30);
    replies({});
    EXPECT_EQ(isShown("btnUnlock"), way.isLost);
    EXPECT_EQ(reads("No answer came."), way.isLost);
    if (way.isLost) continue;
    EXPECT_EQ(record(BUILDID::ELITE_PALACE).state(), BUILD_STATE::NORMAL);
    EXPECT_EQ(playerGoods::count(gIDDef::WOOD), wood - 300);
  }
}

TEST_F(BuildPlotTest, ClosedGroundIsOpenedAndBuiltOn) {
  for (const bool isAnswerLost : {false, true}) {
    play();
    const auto plots = [&] { return node("objects").children().size(); };
    const std::size_t before = plots();
    Node* ground = nullptr;
    for (const Ref<Node>& thing : node("objects").children())
      if (thing->tag() == 4) ground = thing.get();
    ASSERT_TRUE(ground);
    const double wood = playerGoods::count(gIDDef::WOOD), iron = playerGoods::count(gIDDef::IRON);
    city().pane().show(ground->position(), {320, 568});
    tap(*ground);
    step(1);
    replies({.isAnswerLost = isAnswerLost});
    tap("Button_up");
    step(isAnswerLost ? 31 : 1);
    replies({});
    EXPECT_TRUE(playerCity().isGroundOpen(4));
    EXPECT_FALSE(reads("No answer came"));
    EXPECT_EQ(plots(), before + 1) << "two plots in the place of one closed ground";
    EXPECT_EQ(playerGoods::count(gIDDef::WOOD), wood - 120000);
    EXPECT_EQ(playerGoods::count(gIDDef::IRON), iron - 20000);
  }
}

TEST_F(BuildPlotTest, TheCityShowsWhatItsBuildersDo) {
  freeBuilders();
  playerCity().upgradeBuildReq(record(BUILDID::FARM).index(), OPERATE_MODE::NORMAL, BUILDID::FARM);
  step(1.5);
  cityBuilding& farm = *city().getBuildingByBuildId(BUILDID::FARM);
  Node& bar = farm.slot(cityBuilding::Slot::Progress);
  ASSERT_EQ(bar.children().size(), 1u);
  EXPECT_EQ(text(bar.at("textTip")), "Upgrading");
  freeBuilders();
  EXPECT_TRUE(bar.children().empty());
}

TEST_F(BuildPlotTest, TheHealingIsHurriedFromItsBar) {
  queues::start(gQueueTypeDef::hostpital_queue, 3600, {{"army", Table{{"404", 10}}}});
  step(1.5);
  cityBuilding& hospital = *city().getBuildingByBuildId(BUILDID::HOSTPITAL);
  city().lookAt(hospital, {.seconds = 0});
  tap(hospital.slot(cityBuilding::Slot::Progress).at("iconImg"));
  step(0.5);
  EXPECT_EQ(opened("speedRescueBox").size(), 1u);
}

TEST_F(BuildPlotTest, OfWhatThereIsEnoughNothingIsLacking) {
  for (const Value& entry : playerCity().getBuildList().values())
    if (Building building = entry; building.bid() > BUILDID::FARM && building.bid() < 300)
      if (playerCity().getBuildCount(BUILDID::FARM) < 8) building.bid(BUILDID::FARM);
  ASSERT_EQ(playerCity().getBuildCount(BUILDID::FARM), 8);
  openPanel("buildCreatePanel", {BUILD_TYPE::OUTER, 0, BUILDID::FARM});
  step(1);
  EXPECT_EQ(text("Text_count"), "Built: 8/8");
  EXPECT_FALSE(isShown("Text_need") || isShown("Button_jump"));
  EXPECT_FALSE(static_cast<Button&>(node("Button_build")).isEnabled());
}
