#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/buildDef.h"
#include "app/constdef/guideTaskDef.h"
#include "app/facade/account/login.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/world/navigation.h"
#include "gameTest.h"

using namespace gNewPLayerTaskType;
using namespace mildGuideManager;

namespace {

// Stands in for a screen on the way, and notes what the guide asks it for.
struct Screen : basePanel {
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override {
    asked = std::string(itemName) + " " + parameters["tid"].text();
    return &node();
  }
  std::string asked;
};

}  // namespace

class MildGuideTest : public GameTest {
 protected:
  // Null when the client has the real one.
  Screen* standIn(std::string_view name) {
    Handle<Screen> screen = createView<Screen>(name);
    if (!screen.get()) return nullptr;
    panelLayer()->addChild(screen.node());
    VornDAddPanelToManager(screen.get());
    return screen.get();
  }
};

TEST_F(MildGuideTest, LeadsToTheBuildingAndTellsTheScreensOnTheWay) {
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
    VornDGotoWorldMapPoint();  // the first errand begins there
    for (const auto& c : cases) {
      forget();
      starMildByNewPlayerQuestID(c.kind, c.parameters);
      EXPECT_EQ(city().selected(), city().getBuildingByBuildId(c.bid, c.iid)) << edition << c.bid;
      EXPECT_EQ(getVariate(c.screen, c.variable), c.value);
      updatePanelShow("mainCityView");  // the ring is open
      std::vector<Table> hands = sent("MESSAGE_SHOW_BUILD_TIP_BUTTON_HAND");
      ASSERT_EQ(hands.size(), 1u);
      EXPECT_EQ(hands[0]["btnName"], c.operation);
    }
  }
}

TEST_F(MildGuideTest, FindsAnEventsBuildingAndWhatIsStillToBeBuilt) {
  play({.edition = "zym"});
  starMildByNewPlayerQuestID(JUMP_TO_CITY_EVENT, {{"condition", Table::list({41002})}});
  ASSERT_TRUE(city().selected());
  EXPECT_EQ(city().selected()->building().getEventId(), 41002);
  constexpr int kNotBuilt = 207;
  starMildByNewPlayerQuestID(BUILD_UPGRADE, {{"bid", kNotBuilt}});
  EXPECT_EQ(getVariate("buildCreatePanelMildGuide", "bid"), kNotBuilt);
}

TEST_F(MildGuideTest, TheFingerGoesFromScreenToScreen) {
  starMildByNewPlayerQuestID(RESEARCH_TECHNOLOGY, {{"technologyId", 22001}});
  Screen* hub = standIn("collegeView");
  if (!hub) GTEST_SKIP();
  step(0.1);
  EXPECT_EQ(hub->asked, "collegeMainSingle 22001");
  EXPECT_TRUE(hub->node().child("mildEffect"));
  Screen* tree = standIn("collegeStudyingView");
  step(0.1);
  EXPECT_EQ(tree->asked, "collegeScrollSingle 22001");
  EXPECT_FALSE(hub->node().child("mildEffect"));
  // From a technology's details to another one in the tree below them.
  starMildByNewPlayerQuestID(RESEARCH_TECHNOLOGY, {{"technologyId", 23006}, {"isNotExit", true}});
  step(0.1);
  EXPECT_EQ(tree->asked, "collegeScrollSingle 23006");
  EXPECT_EQ(VornDPanelManager().size(), 2u);
}

TEST_F(MildGuideTest, EndsWithATapAnotherScreenOrTheLogin) {
  ASSERT_TRUE(drawFingerToTarget(&node("mail")));
  tap("mail");
  EXPECT_FALSE(node("mail").child("mildEffect"));

  starMildByNewPlayerQuestID(BUILD_UPGRADE, {{"bid", BUILDID::MARKET}});
  open("allianceInfoView");
  EXPECT_TRUE(getVariate("buildTipPanel").isEmpty());

  starMildByNewPlayerQuestID(BUILD_UPGRADE, {{"bid", BUILDID::MARKET}});
  EXPECT_TRUE(VornDPanelManager().empty());
  VornDShowLoginView();
  waitForGame();
  EXPECT_TRUE(getVariate("buildTipPanel").isEmpty());
}
