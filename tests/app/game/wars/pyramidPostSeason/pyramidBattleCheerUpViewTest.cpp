#include "app/common/device/settings.h"
#include "app/common/panels/sceneViews.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/world/navigation.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "gameTest.h"

namespace {

pyramidNewPostSeasonWarCtrl& war() { return module<pyramidNewPostSeasonWarCtrl>(); }

class PyramidCheerTest : public ClientTest {
 protected:
  void openBefore(double seconds) {
    war().setChampionshipRound(1, seconds);
    step(0.1);
    open("pyramidBattleCheerUpView", {1, 3});
  }
};

TEST_F(PyramidCheerTest, EachPhaseOfAMatchHasItsOwnButtons) {
  struct Case {
    double seconds;  // until the match begins
    const char *shown, *hidden;
  };
  for (const Case& c : {Case{700, "Button_Cheer_Red", "LoadingBar_Cheer_Num"},
                        {590, "LoadingBar_Cheer_Num", "Button_Cheer_Red"},
                        {-10, "Button_Go_To_Watch", "LoadingBar_Cheer_Num"},
                        {-3610, "Node_Win_Flag", "Button_Go_To_Watch"}}) {
    begin();
    openBefore(c.seconds);
    EXPECT_TRUE(isShown(c.shown)) << c.seconds;
    EXPECT_FALSE(isShown(c.hidden)) << c.seconds;
  }
}

TEST_F(PyramidCheerTest, APlayerWhoStaysSeesTheMatchBeginAndEnd) {
  for (int round : {1, 4}) {
    begin();
    clock_.step(0.5);  // so that each change is checked within its first second
    war().setChampionshipRound(round, 700);
    step(0.1);
    open("pyramidBattleCheerUpView", {round, 1});
    EXPECT_TRUE(reads("Begins soon"));
    for (auto [seconds, shown] : {std::pair{150, "LoadingBar_Cheer_Num"},
                                  {550, "Button_Go_To_Watch"},
                                  {3600, "Node_Win_Flag"}}) {
      EXPECT_FALSE(isShown(shown)) << round << ", " << seconds;
      clock_.step(seconds - 1);
      step(1.1);
      EXPECT_TRUE(isShown(shown)) << round << ", " << seconds;
    }
  }
}

TEST_F(PyramidCheerTest, OnlyACheerThatTheServerAcceptsCounts) {
  openBefore(700);
  replies({.seconds = 2});
  tap("Button_Cheer_Blue");
  tap("Button_Cheer_Red");
  step(2.1);
  EXPECT_TRUE(reads("Your cheer was heard!"));
  EXPECT_FALSE(reads("The conditions aren't met."));
  EXPECT_TRUE(isShown("Text_Has_Cheer_Blue"));
  EXPECT_FALSE(isShown("Text_Has_Cheer_Red"));

  begin();
  replies({});
  openBefore(605);
  clock_.step(10);  // the view still offers to cheer
  tap("Button_Cheer_Red");
  step(0.1);
  EXPECT_FALSE(reads("Your cheer was heard!"));
  EXPECT_TRUE(reads("This isn't the time for it."));
  EXPECT_FALSE(isShown("Button_Cheer_Red"));
}

TEST_F(PyramidCheerTest, APlayerWhoComesBeforeTheDrawEndsCanCheerAfterIt) {
  war().setState(ePyramidWarState::CS_DRAW_LOTS);
  open("pyramidBattleCheerUpView", {1, 2});
  EXPECT_FALSE(isShown("Button_Cheer_Red"));
  clock_.step(war().getPostSeasonWarStateTime()["endTime"].num() - clock_.time());
  step(1.1);
  EXPECT_TRUE(isShown("Button_Cheer_Red"));
}

TEST_F(PyramidCheerTest, WatchersAreCountedThoughTheFirstAnswerWasLost) {
  war().setChampionshipRound(1, -10);
  open("pyramidBattlePostSeasonMain", {});
  step(0.2);
  replies({.isLost = true});
  tap(node("Node_Team_Btns").at("Node_1_1_1").at("Button_Team"));
  step(30.5);
  EXPECT_FALSE(reads("No answer came.")) << "he has ordered nothing";
  EXPECT_TRUE(text("Text_Battle_Watcher_Num").ends_with(">0</font></font>"));
  replies({});
  step(4);
  EXPECT_FALSE(text("Text_Battle_Watcher_Num").ends_with(">0</font></font>"));
}

class PyramidWatchTest : public GameTest {
 protected:
  void watch(double seconds = -3590, bool isOwn = false) {
    war().setChampionshipRound(1, seconds);
    step(0.1);
    open("pyramidBattleCheerUpView", {1, isOwn ? (war().getMyAllianceCSLotTeam() + 1) / 2 : 1});
    tap("Button_Go_To_Watch");
    step(1);
  }
};

TEST_F(PyramidWatchTest, APlayerWhoHasGoneHomeIsNotShownTheEndOfTheBattle) {
  watch();
  tap("City");
  step(1);
  forget();
  clock_.step(15);
  step(13);
  EXPECT_EQ(opened(), "");
}

TEST_F(PyramidWatchTest, APlayerWhoWatchesHisOwnAllianceCanStillJoinTheBattle) {
  VornDConfigSet("Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool", true, {.byUID = true});
  watch(-60, true);
  EXPECT_FALSE(isShown("Button_talent"));
  war().reqPwHcEnterBattleGround();
  step(1);
  EXPECT_TRUE(isShown("Button_talent"));
}

TEST_F(PyramidWatchTest, BuildingsNameTheFarAllianceThatHoldsThem) {
  watch(-60);
  VornDGotoWorldMapPoint({.point = Table{{"x", 75}, {"y", 75}},
                          .isSelected = true,
                          .kingdomID = worldMapDefine::currentMapKindomID,
                          .inPyramid = true});
  step(1);
  EXPECT_EQ(text("Text_about"), "[DMY] Demir Yumruk");
}

TEST_F(PyramidWatchTest, APlayerWhoWatchesABattleSeesItsEnd) {
  watch();
  EXPECT_TRUE(worldMapDefine::isPyramidKingdomID(*worldMapDefine::currentMapKindomID));
  EXPECT_FALSE(worldMapDefine::isInPyramid());
  clock_.step(15);
  step(2);
  EXPECT_TRUE(isShown("Node_Win_Flag"));
  step(10);
  EXPECT_FALSE(isShown("Node_Win_Flag"));
  EXPECT_TRUE(isShown("Node_Team_Btns")) << "back at the bracket";
  EXPECT_TRUE(VornDCurrentSceneShowView("mainCityView"));
}

TEST_F(PyramidWatchTest, APlayerWhoHasCheeredForTheWinnerIsToldOfTheGift) {
  for (int cheered : {1, 2}) {
    play();
    war().setChampionshipRound(1, 7200);
    war().reqPwHcCheer((*war().getChampionMatchInfo(1, 1))[cheered]["nAid"], 1, 1);
    watch();
    clock_.step(15);
    step(2);
    EXPECT_TRUE(isShown(cheered == 1 ? "Text_Has_Cheer_Red" : "Text_Has_Cheer_Blue"));
    EXPECT_EQ(reads("Your side has won!"), cheered == 1);
  }
}

}  // namespace
