// The older form of the playoffs, from the entry to the final.
#include "app/common/panels/sceneViews.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/touch.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

namespace Own = gPostSeasonAllianceState;

class PyramidPlayoffsTest : public ClientTest {
 protected:
  pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
  void openIn(const char* screen, int state, int own, int round) {
    war().setPlayoffs(state, own, round);
    step(0.1);
    open(screen, {});
    step(0.3);
    forget();
  }
  bool isLit(int line) { return node("Light_line_" + std::to_string(line)).width() > 0; }
};

TEST_F(PyramidPlayoffsTest, TheLinesFollowTheWinners) {
  // In group C, the player's alliance stands at place 5. The alliance at place 1 has won the other
  // half of the bracket.
  openIn("pyramidPlayoffsView", gPostSeasonState::WAIT_APPLY_NEXT, Own::FINISH, 3);
  EXPECT_TRUE(reads("Bracket C"));
  step(6);
  for (int line : {5, 13, 19, 23, 26, 28, 29}) EXPECT_TRUE(isLit(line)) << line;
  for (int line : {6, 14, 24, 27}) EXPECT_FALSE(isLit(line)) << line;
  EXPECT_EQ(text("Text_name_king"), "[HBL] Harbour Lights#12");
  EXPECT_TRUE(isShown("Sprite_crown"));
}

TEST_F(PyramidPlayoffsTest, EachAlliancesFlagHasItsOwnColour) {
  openIn("pyramidPlayoffsView", gPostSeasonState::WAIT_APPLY_NEXT, Own::RUNNING, 1);
  const auto colourOf = [this](const char* alliance) {
    return dynamic_cast<Sprite&>(*beside(alliance, "spineFlag").find("flag")).frameName();
  };
  EXPECT_NE(colourOf("[LYS] Lys Blanc#11"), colourOf("[HBL] Harbour Lights#12"));
}

TEST_F(PyramidPlayoffsTest, ASwipeTurnsThePages) {
  openIn("pyramidPlayoffsView", gPostSeasonState::WAIT_APPLY_NEXT, Own::RUNNING, 1);
  EXPECT_TRUE(isShown("Button_enter"));
  drag(node("Panel_touch"), {-200, 10});
  step(0.5);
  EXPECT_TRUE(reads("Bracket D"));
  EXPECT_FALSE(reads("Bracket C"));
  EXPECT_FALSE(isShown("Button_enter")) << "another group's page";
  drag(node("Panel_touch"), {-200, 10});
  step(0.5);
  EXPECT_TRUE(reads("Bracket D")) << "the last one";
  drag(node("Panel_touch"), {200, 10});
  step(0.5);
  EXPECT_TRUE(reads("Bracket C"));
}

TEST_F(PyramidPlayoffsTest, TheLowestScreensShowAllButtons) {
  begin({.height = 853});
  openIn("pyramidPlayoffsView", gPostSeasonState::APPLY_ING, Own::NOT_APPLY, 1);
  drag(node("Panel_touch"), {0, 300});
  step(0.5);
  tap("Button_selectTime");
  EXPECT_EQ(opened(), "pyramidPlayoffsSignUp");
  openIn("pyramidPlayoffsFinalMatchView", gPostSeasonState::WAIT_APPLY_NEXT, Own::FINISH, 5);
  drag(node("Top_Size_ScrollView_main"), {0, 300});
  step(0.5);
  tap("Button_price");
  EXPECT_EQ(opened(), "pyramidPlayoffsPriceView");
}

TEST_F(PyramidPlayoffsTest, APlayerWhoJoinsAnAllianceMeanwhileCanFightForIt) {
  module<allianceMgr>().reqQuitAlliance();
  openIn("pyramidPlayoffsView", gPostSeasonState::WAIT_APPLY_NEXT, Own::RUNNING, 1);
  for (int page = 2; page <= 4; ++page) {
    drag(node("Panel_touch"), {-200, 10});
    step(0.5);
  }
  EXPECT_FALSE(isShown("Button_enter"));
  module<allianceMgr>().reqJoinAlliance(3428);
  step(0.2);
  EXPECT_TRUE(isShown("Button_enter"));
}

TEST_F(PyramidPlayoffsTest, AFailedProfileBlocksNothing) {
  openIn("pyramidPlayoffsFinalMatchView", gPostSeasonState::WAIT_APPLY_NEXT, Own::PREPARE, 4);
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  tap("Button_A");
  step(0.2);
  replies({});
  tap("Button_price");
  EXPECT_EQ(opened(), "pyramidPlayoffsPriceView");
}

TEST_F(PyramidPlayoffsTest, AMatchThatHasEndedIsNoLongerOfferedForWatching) {
  openIn("pyramidPlayoffsFinalMatchView", gPostSeasonState::WAIT_APPLY_NEXT, Own::RUNNING, 4);
  EXPECT_TRUE(isShown("Button_look"));
  clock_.step(3600);
  step(2);
  EXPECT_TRUE(isShown("Image_win"));
  EXPECT_FALSE(isShown("Button_look"));
}

TEST_F(PyramidPlayoffsTest, TheFinalShowsItsMedals) {
  openIn("pyramidPlayoffsFinalMatchView", gPostSeasonState::WAIT_APPLY_NEXT, Own::FINISH, 5);
  EXPECT_TRUE(reads("Final"));
  EXPECT_EQ(static_cast<Image&>(node("Image_ARank")).frameName(),
            "icon_battlefield_playoff_gold.png");
  EXPECT_FALSE(reads("Watch"));
}

TEST_F(PyramidPlayoffsTest, ThreeMatchTimesSignTheAllianceUp) {
  openIn("pyramidPlayoffsSignUp", gPostSeasonState::APPLY_ING, Own::NOT_APPLY, 1);
  EXPECT_TRUE(reads("Saturday, 4:0:0\nto Saturday, 5:0:0"));
  tap("Button_signUp");
  EXPECT_TRUE(reads("Choose 3 match times first."));
  step(3);
  for (const char* time : {"1", "2", "4", "5"}) tap(time);
  EXPECT_EQ(static_cast<Image&>(beside("1", "Image_copy")).frameName(),
            "btn_battlefield_red_02.png")
      << "the oldest choice has gone";
  tap("Button_signUp");
  tap("OK");
  step(0.3);
  EXPECT_TRUE(reads("Your alliance has signed up!"));
  EXPECT_EQ(war().postSeasonAllianceState(), Own::APPLY_ED);
  EXPECT_FALSE(isShown("Button_signUp"));
}

TEST_F(PyramidPlayoffsTest, NoMatchTimesAreOfferedWhenSigningUpIsOver) {
  openIn("pyramidPlayoffsSignUp", gPostSeasonState::APPLY_ING, Own::NOT_APPLY, 1);
  clock_.step(POST_SEASON_APPLIING_TIME);
  step(2);
  EXPECT_FALSE(isShown("Button_signUp"));
}

TEST_F(PyramidPlayoffsTest, RewardsByPointsAndByRank) {
  openIn("pyramidPlayoffsPriceView", gPostSeasonState::WAIT_OPEN, Own::NOT_APPLY, 1);
  EXPECT_TRUE(reads("2000+"));
  tap("Alliances");
  step(0.1);
  EXPECT_TRUE(reads("Rank 1"));
  EXPECT_FALSE(reads("2000+"));
  tap("Victory");
  EXPECT_TRUE(reads("2000+"));
  tap("Alliances");
  tap("Gift Packs");
  EXPECT_EQ(opened(), "pyramidAllianceGiftView");
}

TEST_F(PyramidPlayoffsTest, EachRewardTellsWhatItIs) {
  begin({.language = "de"});
  openIn("pyramidPlayoffsPriceView", gPostSeasonState::WAIT_OPEN, Own::NOT_APPLY, 1);
  ScrollView& list = static_cast<ScrollView&>(node("Top_Size_ScrollView_content"));
  for (auto [tab, scrolled] : {std::pair{"Button_failure", 0}, {"Button_alliance", 120}}) {
    tap(tab);
    list.setOffset({0, double(scrolled)});
    const Node& item = node("Button_item");
    const Point at = item.toWorld(Point{item.width() / 2, item.height() / 2});
    TouchDispatcher::get().began(0, at);
    step(0.1);
    ASSERT_TRUE(isShown("Text_name")) << tab;
    const Node& name = node("Text_name");
    EXPECT_LE(name.toWorld(Point{0, name.height()}).y, list.toWorld(Point{0, list.height()}).y)
        << tab;
    TouchDispatcher::get().ended(0, at);
    step(0.1);
    EXPECT_FALSE(isShown("Text_name")) << tab;
  }
}

}  // namespace
