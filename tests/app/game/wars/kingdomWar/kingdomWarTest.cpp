/*
 * Tests the hub of the war between kingdoms and the screens that it leads to: prices, history,
 * ranks and the reporting of traitors. Most tests first put the war into a state, or change its
 * data, and then open a screen, which has to show what was set. Others move the clock to let the
 * war begin or end by itself, or let requests fail or get lost through `replies` and expect the
 * screen to recover. The last test runs on `GameTest` and watches which panel the end of a war
 * brings up.
 */
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/state/base/records.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"
#include "engine/widgets/loadingBar.h"
#include "engine/widgets/textField.h"
#include "gameTest.h"
#include "pyramidBattle.h"

class KingdomWarTest : public ClientTest {
 protected:
  conquestWarCtrl& war() { return module<conquestWarCtrl>(); }
  // The state is set before the hub opens, so that the hub is built from it. `isWon` is handed on
  // with every state, though it tells of a war's result.
  void openHub(int state, bool isWon = true) {
    war().setState(state, isWon);
    open("kingdomBattleReadyView");
    step(0.5);
  }
  // Puts the name straight into the field, without the keyboard, and leaves time for the answer.
  // The report screen has to be open already.
  void searchTraitor(const char* name) {
    dynamic_cast<TextField&>(node("TextField_keyName")).setText(name);
    tap("Button_search");
    step(0.3);
  }
};

TEST_F(KingdomWarTest, EachStateShowsWhatBelongsToIt) {
  using namespace gConquestWarState;
  // `PREPARE` and `OPENING` differ in what they offer, and `PREPARE` stands here twice because two
  // parts of the hub belong to it, the enemy's name and the countdown.
  for (auto [state, shown, words] :
       {std::tuple{LOCK, "Text_tip", "Not open yet"},
        {WAITING, "ScrollView_item", "Your kingdom will soon be matched with an enemy."},
        {NOT_MATCH, "Node_NotMatch", "No enemy was found for your kingdom."},
        {PREPARE, "Button_detect", "High Ridge"},
        {PREPARE, "CCS_commonCountDown_prepare", "1d"},
        {OPENING, "Button_go", "The war ends in"},
        {FINISH, "Button_DeadArmy", "Taken by"}}) {
    openHub(state);
    EXPECT_TRUE(isShown(shown)) << state;
    EXPECT_TRUE(reads(words)) << state;
  }
}

TEST_F(KingdomWarTest, TheBarShowsBothKingdomsHoweverFewTheirPoints) {
  // The bar shows the kingdom's own share of all points, kept between 10 and 90: 300 against 100
  // gives 75, while 1 against 99 would be 1 and is raised to 10. Without any points there is
  // nothing to divide, and the bar stands in the middle.
  for (auto [own, other, percent] :
       {std::tuple{0, 0, 50}, {1, 99, 10}, {99, 1, 90}, {300, 100, 75}}) {
    war().matchKingdomInfo()["12"].table().set("kingdomScore", own);
    war().matchKingdomInfo()["17"].table().set("kingdomScore", other);
    openHub(gConquestWarState::OPENING);
    EXPECT_EQ(dynamic_cast<LoadingBar&>(node("LoadingBar_Interal_Fight")).percent(), percent);
  }
}

TEST_F(KingdomWarTest, TheBarStandsBelowThePointsOnLowScreensToo) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language, .height = 853});
    openHub(gConquestWarState::OPENING);
    // Heights are counted from below, so the top of the bar may reach into the points by less than
    // 5.
    EXPECT_LT(node("Image_barGround").worldBox().top(), node("Text_selfInt").worldBox().y + 5)
        << language;
  }
}

TEST_F(KingdomWarTest, TheMillionsOfAnAllianceStandBesideItsMedal) {
  begin({.language = "es"});
  // Lists count from 1, so this is the first alliance. Seven digits make its score wide enough to
  // come near the medal.
  records("conquestWar")["scores"].table()[1].table().set("score", 2000000);
  openHub(gConquestWarState::OPENING);
  const Node& half = node("Node_alliance");
  const Rect points = half.at("text_score").worldBox();
  EXPECT_LE(points.x + points.width, half.at("text_icon").worldBox().x);
}

TEST_F(KingdomWarTest, APlayerWhoIsOnABattlefieldStillSeesHisKingdom) {
  // The player is now on the battlefield 50002, and the hub must still name the kingdom that he
  // comes from.
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50002);
  openHub(gConquestWarState::PREPARE);
  EXPECT_EQ(text("Text_self"), "Saltmarsh");
}

TEST_F(KingdomWarTest, ThePointsComeThoughTheFirstAnswerWasLost) {
  replies({.isLost = true});
  openHub(gConquestWarState::OPENING);
  EXPECT_FALSE(reads("18,340"));
  replies({});
  // Long enough for the hub to give up waiting, which takes about 30 seconds, and to ask again by
  // itself.
  step(40);
  EXPECT_TRUE(reads("18,340"));
}

TEST_F(KingdomWarTest, APlayerWhoOpensTheHubIsNotToldOfALostAnswer) {
  open("eventUIShowView");
  step(0.5);
  replies({.isLost = true});
  tap("Conquest War");
  // Just longer than the wait for an answer. The hub has to open all the same, without the message
  // about the lost answer.
  step(30.5);
  EXPECT_TRUE(isShown("Button_price"));
  EXPECT_FALSE(reads("No answer came."));
}

TEST_F(KingdomWarTest, TheScoresGrowWhileTheHubIsOpen) {
  war().setState(gConquestWarState::PREPARE);
  // The countdown of this state begins at one day, so a day and a minute bring the war itself. The
  // clock jumps at once, and the step after it lets the game notice.
  clock_.step(86400 + 60);
  step(1.1);
  open("kingdomBattleReadyView", {});
  step(0.5);
  const std::string before = text("Text_selfInt");
  clock_.step(600);
  step(1.5);
  EXPECT_NE(text("Text_selfInt"), before);
}

TEST_F(KingdomWarTest, TheButtonsLeadOn) {
  for (auto [state, button, screen] :
       {std::tuple{gConquestWarState::WAITING, "Button_price", "kingdomBattlePriceView"},
        {gConquestWarState::WAITING, "Button_history", "kingdomBattleHistoryView"},
        {gConquestWarState::WAITING, "Button_special", "kingdomBattleSpecialTip"},
        {gConquestWarState::OPENING, "btn_my_rank", "kingdomBattleRankView"},
        {gConquestWarState::OPENING, "btn_help_score", "kingdomBattleAllianceRankView"},
        {gConquestWarState::FINISH, "Button_Resurgence_Tree", "lifeSpringsView"}}) {
    openHub(state);
    // Forgets what was recorded while the hub opened, so that `opened` speaks of the tap alone.
    forget();
    tap(button);
    EXPECT_EQ(opened(), screen);
  }
}

TEST_F(KingdomWarTest, TheWordsBelowAPicturePressIt) {
  for (const char* edition : {"kest", "zym"})
    for (auto [words, screen] : {std::pair{"Text_btn_price", "kingdomBattlePriceView"},
                                 {"Text_btn_history", "kingdomBattleHistoryView"}}) {
      begin({.edition = edition});
      openHub(gConquestWarState::WAITING);
      forget();
      const Node& caption = node(words);
      // Touches the middle of the words as a point on the screen, so the touch has to find its way
      // to the button that they describe.
      tapAt(caption.toWorld({caption.width() / 2, caption.height() / 2}));
      EXPECT_EQ(opened(), screen) << edition;
    }
}

TEST_F(KingdomWarTest, TraitorsAreReportedWhileTheirBetrayalCounts) {
  // The betrayal counts for 3 seconds. The steps up to the report add up to about 2.2 seconds, so
  // it still counts there, and the 3 seconds at the end carry the test past it.
  war().setBetrayal(3);
  openHub(gConquestWarState::OPENING);
  tap("Button_report");
  step(0.5);
  // Nothing has been typed yet, so the search has to ask for more letters instead of starting.
  tap("Button_search");
  EXPECT_TRUE(reads("Write at least 3 characters."));
  tap("Confirm");
  for (const char* name : {"Aylin", "Olga"}) {
    searchTraitor(name);
    EXPECT_FALSE(isShown("Button_report")) << "neither himself nor one of the enemy's players";
  }
  // Part of the name is enough, and the spaces around it do not matter.
  searchTraitor("  BigRig ");
  std::string lost = text(beside("[HBL] BigRigDale", "Text_int"));
  // `std::stod` stops at a comma and would read "12,345" as 12.
  std::erase(lost, ',');
  EXPECT_LT(std::stod(lost), 88581) << "those he has won";
  tap(beside("[HBL] BigRigDale", "Button_report"));
  step(0.3);
  EXPECT_TRUE(reads("Reports left: 2"));
  EXPECT_TRUE(reads("Reported"));
  step(3);
  EXPECT_FALSE(isShown("Button_search")) << "the betrayal no longer counts";
}

TEST_F(KingdomWarTest, APlayerWhoHasNotFoughtIsFoundAmongTheTraitorsToo) {
  open("kingdomBattleReportView");
  searchTraitor("Ragnhild");
  // He has lost no points to show, but his row has to be there with a zero.
  EXPECT_EQ(text(beside("[HBL] Ragnhild", "Text_int")), "0");
  EXPECT_FALSE(reads("Nobody has that name."));
}

TEST_F(KingdomWarTest, ASearchThatFailedDoesntSayThatNobodyBearsTheName) {
  open("kingdomBattleReportView");
  searchTraitor("Nobody");
  EXPECT_TRUE(reads("Nobody has that name."));
  // The request is refused, which tells nothing about the name. It must not look like a search
  // that found nobody.
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  searchTraitor("BigRig");
  EXPECT_FALSE(reads("Nobody has that name."));
  replies({});
  // Nobody taps again, so the screen has to repeat the search for the last name by itself.
  step(4);
  EXPECT_TRUE(reads("[HBL] BigRigDale"));
}

TEST_F(KingdomWarTest, APlayerWhoSleepsThroughTheEndOfTheWarCanReportNobody) {
  openHub(gConquestWarState::OPENING);
  // The betrayal is made to last exactly as long as the war, so both end during the one jump of
  // the clock below.
  war().setBetrayal(war().getLeftTime());
  step(0.2);
  tap("Button_report");
  step(0.5);
  EXPECT_TRUE(isShown("Button_search"));
  clock_.step(5 * 3600);
  step(1.5);
  EXPECT_FALSE(isShown("Button_search"));
}

TEST_F(KingdomWarTest, AReportThatArrivedIsShownThoughItsAnswerWasLost) {
  for (const bool isDone : {true, false}) {
    begin();
    open("kingdomBattleReportView/found");
    step(0.5);
    // With `isAnswerLost` the report reaches the other side and only its answer is missing. With
    // `isLost` the report itself never arrives. In the first case the screen has to find out that
    // the report counts, and in the second it may only say that no answer came.
    replies({.isLost = !isDone, .isAnswerLost = isDone});
    tap(beside("[HBL] BigRigDale", "Button_report"));
    step(30.5);
    EXPECT_EQ(reads("Reported"), isDone);
    EXPECT_EQ(reads("Reports left: 2"), isDone);
    EXPECT_EQ(reads("No answer came."), !isDone);
  }
}

TEST_F(KingdomWarTest, LaterPagesOfMembersFollowTheFirst) {
  open("kingdomBattleAllianceRankView");
  step(0.5);
  const Table page =
      Table::list({Table{{"uid", 1200772}, {"nickName", "Latecomer"}, {"score", 7}}});
  // The number of members in the latest message is the number of ranks already given away.
  const std::size_t before = sent("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_ALLIANCE_RANKDATA")
                                 .back()["rankList"]
                                 .table()
                                 .size();
  VornDSendMessage("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_ALLIANCE_RANKDATA",
                   {{"rankList", page}, {"idx", 99}, {"wget", false}});
  // The message shares its rows with `page`, so the rank that the new row was given can be read
  // here. After 20 members it would be 21.
  EXPECT_EQ(page[1]["rank"].num(), before + 1);
  EXPECT_EQ(text(beside("(HBL)BigRigDale", "Text_lordNum")), "2");
}

TEST_F(KingdomWarTest, TheHonourBoardRanksByWins) {
  open("kingdomBattleHistoryView/honour");
  step(0.5);
  EXPECT_EQ(text(beside("Nine Wells", "Text_num")), "5");
  EXPECT_EQ(text(beside("High Ridge", "Text_itemVictoryGailv")), "66%");
  // Sorting by another column moves the rows but must not number them anew.
  tap("Button_byKing");
  EXPECT_EQ(text(beside("Nine Wells", "Text_num")), "5") << "the rank stays that of the wins";
}

TEST_F(KingdomWarTest, AHistoryThatFailedComesByItself) {
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  open("kingdomBattleHistoryView");
  step(0.5);
  EXPECT_FALSE(reads("High Ridge"));
  // Requests succeed again from here on. The screen is not opened a second time, so it has to ask
  // once more by itself.
  replies({});
  step(4);
  EXPECT_TRUE(reads("High Ridge"));
}

TEST_F(KingdomWarTest, AWarThatWasFoughtIsInTheHistory) {
  war().matchKingdomInfo()["12"].table().set("kingdomScore", 1200300);
  war().setState(gConquestWarState::OPENING);
  // Five hours outlast the war, so it ends by the clock and not through `setState`, and has to be
  // written into the history on the way.
  clock_.step(5 * 3600);
  step(1.1);
  EXPECT_FALSE(war().getIsLastBattleWin()) << "it had fewer points";
  open("kingdomBattleHistoryView");
  step(0.5);
  EXPECT_TRUE(reads("1,200,300"));
}

TEST_F(KingdomWarTest, AChestTellsWhatItHolds) {
  openHub(gConquestWarState::OPENING);
  tap(beside("300,000", "btn_box"));
  EXPECT_TRUE(reads("Alliance stage 2"));
  EXPECT_TRUE(reads("Gold"));
}

using KingdomWarGameTest = GameTest;

TEST_F(KingdomWarGameTest, TheEndOfAFoughtWarBringsItsResult) {
  using namespace gConquestWarState;
  // Lets half a second pass before it looks, since a panel may open a moment after the state has
  // changed. Without any panel it gives an empty text.
  auto top = [&] {
    step(0.5);
    basePanel* panel = VornDCurrentTopPanelFromManager();
    return panel ? std::string(panel->className()) : "";
  };
  conquestWarCtrl& war = module<conquestWarCtrl>();
  war.setState(OPENING);
  EXPECT_EQ(top(), "");
  war.setState(FINISH, false);
  EXPECT_EQ(top(), "kingdomBattleWinWar");
  EXPECT_TRUE(isShown("Center_Node_logo_0"));
  // Takes the result away, so that a second one would be noticed below.
  VornDRemoveTopPanelFromManager();
  war.setState(FINISH);
  EXPECT_EQ(top(), "") << "shown once";
  // Another war has to be fought before a result can be due again. This time the player is on
  // another battlefield when it ends, which is then the one reason for the silence.
  war.setState(OPENING);
  EXPECT_EQ(top(), "");
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID);
  war.setState(FINISH);
  EXPECT_EQ(top(), "") << "it would log him out of his battle there";
}
