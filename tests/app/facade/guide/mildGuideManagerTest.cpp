/*
 * Starts the guide with a task kind and its parameters, then follows the traces it leaves: the
 * selected building, the variables kept for screens that are still to open, the messages about
 * buttons, and the finger on a button. The guide has to be started before the screen it leads to
 * is opened, and a short step lets the finger appear. The later tests cover what ends a run: a tap
 * on the target, another screen, or the login.
 */
#include <optional>

#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/account/login.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/world/navigation.h"
#include "app/realm/shared/goods.h"
#include "app/scene/cityArt.h"
#include "app/state/base/records.h"
#include "app/state/city/buildPlots.h"
#include "app/state/city/buildingEntity.h"
#include "engine/render/drawList.h"
#include "engine/scene/stage.h"
#include "gameTest.h"

using namespace gNewPLayerTaskType;
using namespace mildGuideManager;

class MildGuideTest : public GameTest {
 protected:
  // The finger is attached to the node it points at, so a direct child of that name tells which
  // button is meant, where isShown only tells that there is a finger somewhere.
  static bool hasFinger(Node& node) { return node.child("mildEffect") != nullptr; }
};

TEST_F(MildGuideTest, LeadsToTheBuildingAndTellsTheScreensOnTheWay) {
  // Each row gives a task and what it must lead to: a building, the button in its ring, and one
  // variable left for a later screen. The last row names no building at all, so the guide has to
  // find the drill grounds from the kind of task.
  const struct {
    int kind;
    Table parameters;
    int bid, iid;
    const char *operation, *screen, *variable;
    Value value;
  } cases[] = {
      {BUILD_UPGRADE,
       {{"bid", BUILDID::FARM}, {"iid", 1}},
       BUILDID::FARM,
       1,
       "OpUpgrade",
       "buildTipPanel",
       "bid",
       BUILDID::FARM},
      {TRAIN_SOLDIERS,
       {{"bid", BUILDID::BARRACKS}, {"count", 20}},
       BUILDID::BARRACKS,
       0,
       "OpTrain",
       "soldiersCampView_milGuide",
       "count",
       20},
      {TRAIN_SOLDIERS,
       {{"bid", BUILDID::DRILL_GROUDS}, {"speedUp", true}},
       BUILDID::DRILL_GROUDS,
       0,
       "OpTrain",
       "buildTipPanel",
       "queuePriority",
       true},
      {GOTO_PROMOTION_ARMY,
       {{"armyId", 404}},
       BUILDID::DRILL_GROUDS,
       0,
       "OpTroopsPromotion",
       "troopPromotionView_milGuide",
       "armyId",
       404},
  };
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    VornDGotoWorldMapPoint();  // the first case starts on the world map
    for (const auto& c : cases) {
      // Drops what the previous case sent, so that the single message expected below belongs to
      // this case.
      forget();
      starMildByNewPlayerQuestID(c.kind, c.parameters);
      EXPECT_EQ(city().selected(), city().getBuildingByBuildId(c.bid, c.iid)) << edition << c.bid;
      EXPECT_EQ(getVariate(c.screen, c.variable), c.value);
      updatePanelShow("mainCityView");  // the ring of buttons is open
      std::vector<Table> hands = sent("MESSAGE_SHOW_BUILD_TIP_BUTTON_HAND");
      // Stops the test here if nothing was sent, since the next line reads the first element.
      ASSERT_EQ(hands.size(), 1u);
      EXPECT_EQ(hands[0]["btnName"], c.operation);
    }
  }
}

TEST_F(MildGuideTest, FindsAnEventsBuilding) {
  play({.edition = "zym"});
  starMildByNewPlayerQuestID(JUMP_TO_CITY_EVENT, {{"condition", Table::list({41002})}});
  ASSERT_TRUE(city().selected());
  EXPECT_EQ(city().selected()->building().getEventId(), 41002);
}

TEST_F(MildGuideTest, LeadsToAFreePlotForWhatIsStillToBeBuilt) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    starMildByNewPlayerQuestID(BUILD_UPGRADE, {{"bid", BUILDID::CRYSTAL_MINE}});
    // Read before time passes, so that the comparison below concerns what the guide set at its
    // start, whatever the next second changes.
    const Value wanted = getVariate("buildCreatePanelMildGuide", "bid");
    step(1);
    // Without a free plot the player gets a message instead of a list. The checks below take the
    // front of the list of free plots, which needs at least one.
    if (buildPlots::first() == 0) {
      EXPECT_TRUE(reads("There is no free plot"));
      continue;
    }
    EXPECT_EQ(wanted, BUILDID::CRYSTAL_MINE);
    const BuildPlot plot = buildPlots::free().front();
    // Turns the plot's place on the map into a place on the screen. The map must have moved until
    // the plot is in the middle across and high enough to stay visible over the list.
    const Point seen = city().pane().fromMap(cityArt::place(plot.x(), plot.y()));
    EXPECT_NEAR(seen.x, 320, 1) << "above the list";
    EXPECT_GT(seen.y, 568);
  }
}

TEST_F(MildGuideTest, TheFingerGoesFromScreenToScreen) {
  starMildByNewPlayerQuestID(RESEARCH_TECHNOLOGY, {{"technologyId", 22002}});
  open("allianceWarJijieTip");  // opens by itself, and must not mislead the guide
  openPanel("collegeView");
  step(0.1);
  Node& city = beside("City", "Button_study");
  EXPECT_TRUE(hasFinger(city));
  tap(city);
  step(0.1);
  EXPECT_FALSE(hasFinger(city));
  Node& books = beside("Printed Books", "Button_bg");
  EXPECT_TRUE(hasFinger(books));
  // Later children are drawn over earlier ones, so the button with the finger must have become the
  // last child of its parent.
  EXPECT_EQ(books.parent()->children().back().get(), &books) << "nothing covers the finger";
  tap(books);
  // The details of a technology are open. Once they close, the finger points at another technology
  // in the tree below them.
  starMildByNewPlayerQuestID(RESEARCH_TECHNOLOGY, {{"technologyId", 22001}, {"isNotExit", true}});
  VornDRemoveTopPanelFromManager();
  step(0.1);
  EXPECT_TRUE(hasFinger(beside("Cranes", "Button_bg")));
  // One panel was taken away and the three below it remain, so pointing at the next technology
  // neither opened nor closed a screen.
  EXPECT_EQ(VornDPanelManager().size(), 3u);
}

TEST_F(MildGuideTest, WhatGoldDoesAtOnceIsNotAskedForAgain) {
  starMildByNewPlayerQuestID(TRAIN_SOLDIERS, {{"bid", BUILDID::STABLES}});
  openPanel("soldiersCampView", {BUILDID::STABLES, 1});
  step(0.1);
  EXPECT_TRUE(isShown("mildEffect"));
  tap("Button_trainNow");
  tap("Button_yes");
  step(1);
  // The screen is still there with its button for ordinary training, so the finger is gone because
  // the task is done and not because its screen closed.
  EXPECT_TRUE(isShown("Button_train"));
  EXPECT_FALSE(isShown("mildEffect"));

  starMildByNewPlayerQuestID(BUILD_UPGRADE, {{"bid", BUILDID::FARM}, {"iid", 1}});
  const Building farm = playerCity().getBuildCell(BUILDID::FARM, 1)->info();
  openPanel("buildCreateInfoPanel", {farm, BUILD_OPERATE_TYPE::UPGRADE});
  step(0.1);
  EXPECT_TRUE(isShown("mildEffect"));
  tap("Button_upNow");
  tap("Button_yes");
  step(1);
  EXPECT_TRUE(isShown("Button_up"));
  EXPECT_FALSE(isShown("mildEffect"));
}

TEST_F(MildGuideTest, NothingCutsOffTheFingerAtWhatAnUpgradeLacks) {
  play({.height = 853});
  playerGoods::pay(gIDDef::FOOD, playerGoods::count(gIDDef::FOOD));  // food is the last in the list
  starMildByNewPlayerQuestID(BUILD_UPGRADE, {{"bid", BUILDID::FARM}, {"iid", 1}});
  const Building farm = playerCity().getBuildCell(BUILDID::FARM, 1)->info();
  openPanel("buildCreateInfoPanel", {farm, BUILD_OPERATE_TYPE::UPGRADE});
  step(0.1);
  const Node* finger = &node("mildEffect");
  DrawList drawn;
  drawn.collect(*Stage::get().scene(), {});
  // Counts how many clips are open while the list is walked: a begin adds one, an end takes one
  // away. Begin, begin, end, finger would give 1. The finger must be drawn at 0, outside every
  // clip.
  int clips = 0;
  // Stays empty if the finger isn't drawn at all, which then differs from a depth of 0 and fails
  // the check.
  std::optional<int> around;
  for (const DrawList::Item& item : drawn.items()) {
    clips += item.step == DrawList::Step::BeginClip;
    clips -= item.step == DrawList::Step::EndClip;
    if (item.node == finger) around = clips;
  }
  EXPECT_EQ(around, 0);
  drag(node("buildCreateSingle"), {0, -40});
  EXPECT_FALSE(isShown("mildEffect")) << "it would stay where the row was";
}

TEST_F(MildGuideTest, TheWarAcademyShowsWhatATechnologyNeeds) {
  // Written into the state before the view opens, so that the tree is built with this level
  // already reached.
  records("technology")["levels"].table().set("26002", 1);
  openPanel("warTechnologyView");
  step(0.5);
  openPanel("collegeDetailsView", {26004, "wartechnology", gQueueTypeDef::war_tech_research});
  step(0.5);
  tap("Go");
  step(0.1);
  EXPECT_TRUE(hasFinger(beside("War Banners", "Button_bg")));
}

TEST_F(MildGuideTest, EndsWithATapAnotherScreenOrTheLogin) {
  ASSERT_TRUE(drawFingerToTarget(&node("mail")));
  tap("mail");
  EXPECT_FALSE(node("mail").child("mildEffect"));

  starMildByNewPlayerQuestID(BUILD_UPGRADE, {{"bid", BUILDID::MARKET}});
  open("allianceInfoView");
  EXPECT_TRUE(getVariate("buildTipPanel").isEmpty());

  starMildByNewPlayerQuestID(BUILD_UPGRADE, {{"bid", BUILDID::MARKET}});
  // With no panel open, only the login can be what clears the variable below.
  EXPECT_TRUE(VornDPanelManager().empty());
  VornDShowLoginView();
  waitForGame();
  EXPECT_TRUE(getVariate("buildTipPanel").isEmpty());
}
