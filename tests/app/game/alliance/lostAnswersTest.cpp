#include "app/common/panels/gamePanelManager.h"
#include "engine/widgets/scrollView.h"
#include "unheardOrder.h"

TEST_P(UnheardOrderTest, ShowsAsDone) {
  open(GetParam().screen);
  step(1);
  replies({.isAnswerLost = true});
  for (const char* what : GetParam().taps) {
    tap(what);
    step(1);
  }
  EXPECT_TRUE(reads(GetParam().before)) << "nobody has answered yet";
  replies({});
  step(31);
  EXPECT_FALSE(reads(GetParam().before));
}

INSTANTIATE_TEST_SUITE_P(
    Alliance, UnheardOrderTest,
    testing::Values(UnheardOrder{"allianceUnlockMessagesView", {"Button_unlock"}, "Chiara Neri"},
                    UnheardOrder{
                        "allianceStoreHouseView", {"Button_box", "Button_yes"}, "Digs left: 4"},
                    UnheardOrder{"allianceGiftView", {"Tidy up", "Confirm"}, "Expired"},
                    UnheardOrder{"allianceTaskView", {"btn_add", "OK"}, "Tasks left: 3"},
                    UnheardOrder{"embassyView", {"Help all"}, "Upgrades the Castle"}));

class LostOrderTest : public ClientTest {};

// The shop also updates when the player's points change, and that message arrives even though the
// answer is lost.
TEST_F(LostOrderTest, IsSeenInTheShopAtOnceWhenOnlyItsAnswerIsLost) {
  open("allianceShopView");
  step(1);
  ASSERT_TRUE(reads("In stock: 12"));
  replies({.isAnswerLost = true});
  for (const char* what : {"Button_buy", "Button_Buy"}) {
    tap(what);
    step(1);
  }
  EXPECT_TRUE(reads("In stock: 11"));
  replies({});
  step(31);
  EXPECT_FALSE(reads("No answer came"));
}

// A player who has closed the screen and reads nothing would think that the order was carried out.
TEST_F(LostOrderTest, IsToldAlsoBehindAClosedScreen) {
  struct {
    const char* screen;
    std::vector<const char*> taps;
  } orders[] = {{"allianceTaskView", {"btnGet"}},
                {"allianceScienceInfoView", {"Button_gold"}},
                {"allianceGiftView", {"Claim"}},
                {"allianceBuildNoticeView", {"Button_look"}},
                {"allianceBlackWhiteView", {"Panel_single"}},
                {"allianceStoreHouseView", {"Button_fresh", "Button_yes"}}};
  for (const auto& [screen, taps] : orders) {
    begin();
    open(screen);
    step(1);
    replies({.isLost = true});
    for (const char* what : taps) {
      tap(what);
      step(0.3);
    }
    VornDRemoveAllPanelFromManager();
    step(29);
    EXPECT_FALSE(reads("No answer came")) << screen;
    step(1);
    EXPECT_TRUE(reads("No answer came")) << screen;
  }
}

// The list sends its request only when it springs back. That still counts as the player's action,
// so a lost answer is reported.
TEST_F(LostOrderTest, IsToldToWhoPullsForMore) {
  for (const auto& [screen, list] :
       {std::pair{"allianceTaskRankingsView", "Top_Size_ScrollView_alliance"},
        {"allianceJoinView", "Top_Size_ScrollView_list"}}) {
    begin();
    open(screen);
    step(1.5);
    static_cast<ScrollView&>(node(list)).jumpToBottom();
    step(0.1);
    replies({.isLost = true});
    drag(node("Text_notice"), {0, 300});
    step(31);
    EXPECT_TRUE(reads("No answer came")) << screen;
  }
}

class FirstAnswerLostTest : public ClientTest {};

TEST_F(FirstAnswerLostTest, TheSilencedComeByThemselves) {
  replies({.isLost = true});
  open("allianceUnlockMessagesView");
  step(31);
  EXPECT_FALSE(reads("Chiara Neri"));
  replies({});
  step(5);
  EXPECT_TRUE(reads("Chiara Neri"));
}

// Some phones have no back key, so the close button has to work.
TEST_F(FirstAnswerLostTest, AScreenThatWaitsCanBeLeft) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    replies({.isLost = true});
    for (const char* screen : {"allianceGiftView", "allianceBuildView", "allianceRelationView"}) {
      open(screen);
      step(1);
      const Rect cross = node("Button_close").worldBox();
      tapAt({cross.x + cross.width / 2, cross.y + cross.height / 2});
      step(0.5);
      EXPECT_FALSE(isShown("Button_close")) << edition << " " << screen;
    }
  }
}

// Closing a screen also removes its loading mark, even one that blocks the whole game.
TEST_F(FirstAnswerLostTest, APlayerWhoClosesAWaitingScreenIsNotBlocked) {
  struct {
    const char* screen;
    std::vector<const char*> taps;
  } waits[] = {{"allianceTaskView", {"button_delete", "Button_yes"}},
               {"pyramidBattleTalentSelectView", {"Button_Confirm"}},
               {"treasureHuntView", {"Button_wish"}}};
  for (const auto& [screen, taps] : waits) {
    begin();
    open(screen);
    step(1);
    replies({.isLost = true});
    for (const char* what : taps) {
      tap(what);
      step(0.3);
    }
    ASSERT_TRUE(isShown("commonNewLoading")) << screen;
    const Rect cross = node("Button_close").worldBox();
    tapAt({cross.x + cross.width / 2, cross.y + cross.height / 2});
    step(0.5);
    EXPECT_FALSE(isShown("Button_close")) << screen;
    EXPECT_FALSE(isShown("commonNewLoading")) << screen;
  }
}
