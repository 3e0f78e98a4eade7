#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildingEntity.h"
#include "app/state/city/cityBase.h"
#include "engine/widgets/scrollView.h"
#include "gameTest.h"

namespace {

class DailyQuestWaysTest : public GameTest {
 protected:
  void playOnMap(const char* edition) {
    play({.edition = edition});
    VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_MAP}});
    step(3);
    ASSERT_TRUE(VornDCurrentSceneShowView("worldMapView")) << edition;
  }
  // The class name of the topmost panel; empty when the city or the map is in view.
  static std::string top() {
    basePanel* panel = VornDCurrentTopPanelFromManager();
    return panel ? std::string(panel->className()) : "";
  }
};

TEST_F(DailyQuestWaysTest, AQuestLeadsFromTheWorldMapToWhereItIsDone) {
  const struct {
    int row;
    const char* screen;
    int building;
  } ways[] = {{0, "", BUILDID::STABLES},  // the barracks are busy
              {1, "", BUILDID::COLLEGE},
              {2, "embassyView", 0},
              {3, "bagView", 0},
              {4, "allianceScienceView", 0}};
  for (const char* edition : {"kest", "zym"})
    for (const auto& way : ways) {
      SCOPED_TRACE(std::string(edition) + " " + std::to_string(way.row));
      playOnMap(edition);
      open("questView");
      step(0.5);
      const auto& quests = static_cast<ScrollView&>(node("Top_Size_ScrollView_quests"));
      tap(quests.inner().children()[std::size_t(way.row)]->at("Button_go"));
      step(2);
      EXPECT_EQ(top(), way.screen);
      EXPECT_FALSE(VornDSearchPanelFromManagerByName("questView"));
      if (way.row == 3) EXPECT_TRUE(isShown("bagShopView")) << "a purchase is asked";
      if (way.building) {
        ASSERT_TRUE(city().selected());
        EXPECT_EQ(city().selected()->building().bid(), way.building);
      }
    }
}

TEST_F(DailyQuestWaysTest, AQuestsDetailsLeadToItsBuilding) {
  constexpr int kTrain = 801, kTrainForAlliance = 504;
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    open("dailyAwardItemDetail", {kTrain});
    step(0.5);
    tap("btn_go");
    step(2);
    EXPECT_EQ(top(), "");
    ASSERT_TRUE(city().selected()) << edition;
    EXPECT_EQ(city().selected()->building().bid(), BUILDID::STABLES) << edition;

    city().select(nullptr);
    taskDetailRead::doTaskJump(kTrainForAlliance);
    step(2);
    ASSERT_TRUE(city().selected()) << edition;
    EXPECT_EQ(city().selected()->building().bid(), BUILDID::STABLES) << edition;
  }
}

TEST_F(DailyQuestWaysTest, NobodyIsLedToLockedStablesWhileTheBarracksTrain) {
  play({});
  playerCity().find(BUILDID::STABLES, 0)->state(BUILD_STATE::LOCK);
  EXPECT_EQ(module<cityBuildMgr>().idleOf(Table::list({BUILDID::BARRACKS, BUILDID::STABLES})),
            BUILDID::BARRACKS);
}

TEST_F(DailyQuestWaysTest, APlayerWhoGoesOnWhileAChestOpensSeesItsRewardsFirst) {
  play({.edition = "zym"});
  open("questView");
  step(0.5);
  tap(beside("40", "btn_box"));
  step(0.5);
  tap(beside("Research", "Button_go"));
  step(2);
  ASSERT_EQ(top(), "commonRewardGet");
  tap("OK");
  step(0.5);
  ASSERT_TRUE(city().selected());
  EXPECT_EQ(city().selected()->building().bid(), BUILDID::COLLEGE);
  EXPECT_TRUE(isShown("buildTopTipHand"));
}

// The castle can't be upgraded before its walls.
TEST_F(DailyQuestWaysTest, AQuestForBuildingLeadsToABuildingThatCanBeUpgradedNow) {
  constexpr int kBuild = 806;
  for (const char* edition : {"kest", "zym"})
    for (const bool isOnMap : {false, true}) {
      isOnMap ? playOnMap(edition) : play({.edition = edition});
      taskDetailRead::doTaskJump(kBuild);
      step(3);
      ASSERT_TRUE(city().selected()) << edition << isOnMap;
      const Building& chosen = city().selected()->building();
      EXPECT_TRUE(buildLogic::isCanUpgrade(chosen.bid(), chosen.iid()).isPossible)
          << edition << isOnMap << " " << chosen.bid();
    }
}

TEST_F(DailyQuestWaysTest, APlayerWhoHasNoAllianceIsLedToTheAlliancesToJoin) {
  constexpr int kDonate = 805;
  module<allianceMgr>().reqQuitAlliance();
  step(1);
  taskDetailRead::doTaskJump(kDonate);
  EXPECT_EQ(top(), "allianceJoinView");
}

TEST_F(DailyQuestWaysTest, NoScreenStaysBeforeTheCityOrTheMap) {
  for (const auto& [task, view] : {std::pair{501, "worldMapView"}, {502, "mainCityView"}}) {
    open("allianceTaskMainView");
    taskDetailRead::doTaskJump(task);
    step(2);
    EXPECT_EQ(top(), "") << task;
    EXPECT_TRUE(VornDCurrentSceneShowView(view)) << task;
  }
}

TEST_F(DailyQuestWaysTest, HuntsAndHarvestsLeadToTheNearestPrey) {
  for (const auto& [task, order] : {std::pair{501, "Gather"}, {503, "Attack"}}) {
    taskDetailRead::doTaskJump(task);
    step(3);
    EXPECT_TRUE(reads(order)) << task;
  }
}

}  // namespace
