#include "app/common/panels/gamePanelManager.h"
#include "app/state/base/awaitContents.h"
#include "clientTest.h"
#include "engine/widgets/button.h"

class AwaitContentsTest : public ClientTest {
 protected:
  // Calls `see` while the screen's first answer is under way, and again after it has come.
  void look(const std::string& screen, const Fn<void(bool hasCome)>& see) {
    SCOPED_TRACE(screen);
    VornDRemoveAllPanelFromManager();
    replies({.seconds = 3});
    open(screen);
    step(2);
    see(false);
    step(2);
    see(true);
  }
};

TEST_F(AwaitContentsTest, WhatIsEmptyUntilItsAnswerComesTellsThatItWaits) {
  for (const char* screen : {"allianceTaskRankingsView",
                             "allianceCompetitionTotleRankView/ranking",
                             "allianceRankView",
                             "allianceSeizeAddtionView",
                             "allianceStrongholdSeizeView",
                             "allianceUnlockMessagesView",
                             "allianceWarehouseUsedHistroyView",
                             "arenaBattleRecordView",
                             "arenaSelectView",
                             "lifeSpringsHelpListView",
                             "lifeSpringsHelpOtherView",
                             "lordSelectView",
                             "marketView",
                             "pyramidBattleHororPerson",
                             "pyramidBattleHororTeamChampionOf16",
                             "pyramidBattleManager",
                             "pyramidBattleSignUpTeamsRankView",
                             "pyramidBattleSubMatchGroupInfoView",
                             "reinforcementsView",
                             "tradeBoardMoneyView",
                             "tradeBoardRecordsView"})
    look(screen, [&](bool hasCome) { EXPECT_EQ(isShown("commonNewLoading"), !hasCome); });
}

TEST_F(AwaitContentsTest, RowsStayInSightWhileTheyAreAskedForAnew) {
  open("allianceStrongholdSeizeView");
  step(1);
  replies({.seconds = 2});
  VornDSendMessage("MESSAGE_ALLIANCE_BUILD_QUEUE_UPDATE_NEW");
  step(1);
  EXPECT_FALSE(isShown("commonNewLoading"));
  EXPECT_TRUE(isShown("allianceStrongholdStudySingle"));

  open("allianceTaskRankingsView");  // the members are known from the last time
  step(3);
  tap("btn_player");
  step(1);
  EXPECT_FALSE(isShown("commonNewLoading"));
  EXPECT_TRUE(reads("Mei Ling"));
}

TEST_F(AwaitContentsTest, ThatThereAreNoneCanBeReadMeanwhile) {
  open("allianceStrongholdSeizeView");
  step(1);
  VornDSendMessage("MESSAGE_ALLIANCE_TERRITORY_NEUTRAL", {{"data", Table()}});
  step(0.1);
  ASSERT_TRUE(isShown("Center_Node_empty"));
  replies({.seconds = 2});
  VornDSendMessage("MESSAGE_ALLIANCE_BUILD_QUEUE_UPDATE_NEW");
  step(1);
  EXPECT_FALSE(isShown("commonNewLoading"));
}

TEST_F(AwaitContentsTest, NothingIsSaidOrOfferedBeforeItIsKnown) {
  look("kingdomBattleRankView",
       [&](bool hasCome) { EXPECT_EQ(isShown("Panel_my_info"), hasCome); });
  look("pyramidBattleManager", [&](bool hasCome) {
    tap(hasCome ? "Button_Team_1" : "Button_Team_2");
    EXPECT_EQ(reads("Team: "), hasCome);
  });
  look("marketView", [&](bool) { EXPECT_FALSE(reads("too small")); });
  look("lordSelectView",
       [&](bool) { EXPECT_FALSE(static_cast<Button&>(node("Button_ok")).isEnabled()); });
}
