// Answers that come when the player has gone on to something else.
#include "app/common/panels/gamePanelManager.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "clientTest.h"

using LateAnswersTest = ClientTest;

TEST_F(LateAnswersTest, AListThatIsOpenedAgainShowsEachEntryOnce) {
  for (const char* list :
       {"allianceWarHistory", "allianceWarehouseLogView", "pyramidBattleFieldRank"}) {
    SCOPED_TRACE(list);
    begin();
    open(list);
    step(1);
    const std::vector<std::string> once = texts();
    begin();
    replies({.seconds = 1});
    open(list).as<basePanel>()->closePanel();
    open(list);
    step(2);
    EXPECT_EQ(texts(), once);
  }
}

TEST_F(LateAnswersTest, ATaskThatIsLookedAtStaysOpenWhenAnotherIsGivenUp) {
  replies({.seconds = 1});
  open("allianceTaskItemDetail");
  tap("Give up");
  tap("OK");
  tap("Button_close");
  open("allianceTaskItemDetail/busy");
  step(2);
  EXPECT_TRUE(isShown("text_small_title"));
}

TEST_F(LateAnswersTest, AQuestionClosesWhenItsOrderHasAlreadyBeenCarriedOut) {
  struct {
    const char* screen;
    std::vector<const char*> order;
    const char* yes;
  } orders[] = {{"allianceTaskItemDetail", {"Give up"}, "OK"},
                {"allianceBuildMainInfoView", {"Demolish"}, "Confirm"},
                {"allianceBuildInfoView", {"Demolish"}, "Confirm"},
                {"wargemInfo", {"Panel_item", "btn_replace"}, "OK"},
                {"pyramidBattleTeamInfo/signingUp", {"Button_Confirm"}, "OK"},
                {"pyramidPlayoffsSignUp", {"1", "2", "4", "Button_signUp"}, "OK"},
                {"dailyAwardTreasureDetail", {"btn_gold"}, "Confirm"}};
  for (const auto& [screen, order, yes] : orders) {
    begin();
    realmWorld& world = module<realmWorld>();
    world.setLeader(*world.alliance(world.own().minfo().aid()), world.own());
    replies({.seconds = 1});
    open(screen);
    for (const char* button : order) tap(button);
    tap(yes);
    VornDRemoveAllPanelFromManager();
    open(screen);
    for (const char* button : order) tap(button);
    EXPECT_TRUE(reads(yes)) << screen;
    step(2);
    EXPECT_FALSE(reads(yes)) << screen;
  }
}

TEST_F(LateAnswersTest, ThePalaceShowsTheStarsOfTheSeasonThatIsOpen) {
  open("pyramidBattleHororPerson", {3});
  step(0.5);
  const std::vector<std::string> third = texts();
  replies({.seconds = 1});
  module<pyramidNewPostSeasonWarCtrl>().reqPersonHororLordList(1);
  step(2);
  EXPECT_EQ(texts(), third);
}
TEST_F(LateAnswersTest, ASecondTapOpensNoSecondWindow) {
  open("pyramidBattleFieldRank");
  step(0.3);
  replies({.seconds = 2});
  Node& alliance = node("Image_alliance");
  for (int i = 0; i < 2; ++i) tap(alliance);
  step(3);
  EXPECT_EQ(opened("allianceInfoView").size(), 1u);
}

// A player who closes the screen while waiting may open it again before the answer arrives.
TEST_F(LateAnswersTest, AScreenOpenedAgainShowsWhatWasOrderedBefore) {
  struct {
    const char *screen, *order, *before;
  } orders[] = {{"hospitalView", "btnHeal", "Guardsman"},
                {"soldiersCampView", "Button_train", "3225"},
                {"arenaShopView", "Button_refresh", "Free"}};
  for (const auto& [screen, order, before] : orders)
    for (const bool isAnswerLost : {false, true}) {
      begin();
      open(screen);
      step(1);
      replies({.seconds = 4, .isAnswerLost = isAnswerLost});
      tap(order);
      VornDRemoveAllPanelFromManager();
      open(screen);
      step(1);
      EXPECT_TRUE(isShown(order)) << screen;
      EXPECT_TRUE(reads(before)) << screen;
      step(32);
      EXPECT_FALSE(reads(before)) << screen << isAnswerLost;
    }
}
