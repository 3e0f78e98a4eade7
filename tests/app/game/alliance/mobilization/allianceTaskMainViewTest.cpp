/*
 * Plays through the quest and ranking screens of the mobilization as a player would: a test opens
 * a view, taps nodes by name or by their words, lets time pass with step and reads what is shown.
 * The other half of each check comes from the client's state, namely playerMobilizationCtrl for
 * phase, status and rankings, and playerGoods for what was paid or won. replies decides how the
 * requests after it are answered: refused, late, lost or normally. forget is called right before
 * the action whose messages or opened screens are counted, and begin starts a second scenario
 * within one test.
 */
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/realm/shared/tasks.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

class AllianceTaskMainViewTest : public ClientTest {
 protected:
  playerMobilizationCtrl& mobilization() { return module<playerMobilizationCtrl>(); }
  double gold() { return playerGoods::count(gIDDef::GOLD); }
  void openMain() {
    open("allianceTaskMainView");
    step(0.2);
  }
  // Confirms the question that the button brings up, so it fits just while that question is still
  // asked. The half second is enough for a prompt answer; one delayed by 3 seconds is still
  // outstanding when this returns.
  void refreshQuests() {
    tap("btnRewar");
    tap("OK");
    step(0.5);
  }
};

TEST_F(AllianceTaskMainViewTest, TheActivityCentreLeadsToQuestsAndRankings) {
  open("eventUIShowView");
  drag(node("Top_Size_ScrollView_list"), {0, 400});
  step(1);
  tap("Mobilization Quests");
  step(0.2);
  EXPECT_TRUE(reads("Defeat 10 monsters."));
  tap("Members");
  step(0.2);
  EXPECT_FALSE(reads("Defeat 10 monsters."));
  EXPECT_EQ(text("Text_Proportion"), "7.55%");
  // On the Members tab the same button leads to the stages, while on the quests it asks about a
  // refresh.
  tap("btnRewar");
  EXPECT_TRUE(reads("Stage 1"));
}

TEST_F(AllianceTaskMainViewTest, RankingsAreShutToWhoTakesNoPart) {
  using namespace gMobilizationAliStatus;
  // Having too small a castle doesn't shut the rankings, and neither does the settlement. The
  // button and the lock are checked together because they must be exact opposites in each status.
  for (auto [status, isOpen] : {std::pair{STATUS_NORMAL, true},
                                {STATUS_NOT_CASTLE_NOTENOUGH, true},
                                {STATUS_ALLIANCE_UNORGANIZED, false},
                                {STATUS_NOT_ORIGIN_ALLIANCE, false},
                                {STATUS_NOT_JOIN_WHEN_START, false},
                                {END_ACTIVITY_SETTLEMENT, true}}) {
    mobilization().setPlayerStatus(status);
    openMain();
    EXPECT_EQ(node("Top_btnRank").isTouchEnabled(), isOpen) << status;
    EXPECT_EQ(isShown("rankLock"), !isOpen) << status;
  }
  mobilization().setPlayerStatus(STATUS_NORMAL);
  openMain();
  tap("Alliances");
  // The phase falls back while the list of alliances is on screen, so the open view has to put up
  // the lock and take the list away by itself.
  mobilization().setState(gMobilizationActivityStatus::ACTIVITY_PREPAREING);
  VornDSendMessage("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH");
  step(0.2);
  EXPECT_TRUE(isShown("rankLock"));
  EXPECT_FALSE(isShown("Top_Size_ScrollView_alliance"));
}

TEST_F(AllianceTaskMainViewTest, TheRankingOfAlliancesGrowsPageByPage) {
  openMain();
  tap("Alliances");
  step(0.2);
  EXPECT_TRUE(reads("[LTN] Small Lantern#12"));
  // Keeps the number and not the table, so pages that arrive later can't change what is compared.
  const std::size_t before = mobilization().getGroupRankInfo()["rankdata"].table().size();
  for (int i = 0; i < 3; ++i) {
    drag(beside("[LTN] Small Lantern#12", "Panel_touch"), {0, 300});
    step(1);
  }
  EXPECT_GT(mobilization().getGroupRankInfo()["rankdata"].table().size(), int(before));

  VornDSendMessage("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH");
  step(0.2);
  // The chosen tab is the one that can't be touched, so this shows that the refresh message didn't
  // throw the player back to another tab.
  EXPECT_FALSE(node("Top_btnAllRank").isTouchEnabled()) << "it stays the chosen tab";
  forget();
  tap(beside("[LTN] Small Lantern#12", "Panel_touch"));
  step(0.5);
  EXPECT_EQ(opened("allianceInfoView").size(), 1u);
}

TEST_F(AllianceTaskMainViewTest, TheAllianceIsOfItsOwnKingdomAlsoOnABattlefield) {
  // Places the player in 50002, a battlefield. The number after # in a ranking row has to stay
  // that of the alliance's home, as in "Small Lantern#12".
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50002);
  openMain();
  tap("Alliances");
  step(0.2);
  EXPECT_FALSE(reads("#50002"));
}

TEST_F(AllianceTaskMainViewTest, ARefreshPaysForWhatWasDoneOnceItIsGranted) {
  openMain();
  const double food = playerGoods::count(100002);
  // A refused refresh must not announce a change of the red points, as nothing was collected.
  replies({.refusal = gErrDef::Err_GOLD_NOT_REACH});
  forget();
  refreshQuests();
  EXPECT_TRUE(sent("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH").empty());

  begin();
  openMain();
  forget();
  refreshQuests();
  EXPECT_EQ(sent("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH").size(), 1u);
  // The finished quest's reward, 3 food, comes with the refresh. The baseline was counted before
  // begin, so this relies on begin restoring the same stock.
  EXPECT_EQ(playerGoods::count(100002), food + 3);
  EXPECT_FALSE(reads("Defeat 10 monsters."));

  // An answer that never comes blocks the button only for a while.
  auto refreshes = [&] { return (*mobilization().getAllianceMobiInfo())["refresh"].integer(); };
  replies({.isLost = true});
  refreshQuests();
  step(31);
  replies({});
  // Counted after the lost request, so it doesn't matter whether that one was registered. What
  // matters is that 31 seconds later the button works again and adds exactly one.
  const int before = refreshes();
  refreshQuests();
  EXPECT_EQ(refreshes(), before + 1);
}

TEST_F(AllianceTaskMainViewTest, NewQuestsStandWhereTheOldOnesStood) {
  // Runs in English and in Arabic, which is written from right to left, because cards could drift
  // differently in a mirrored layout.
  for (const ClientRun& run : {ClientRun{"kest", "en"}, ClientRun{"zym", "ar"}}) {
    begin(run);
    openMain();
    const double before = node("Image_card").worldBox().x;
    mobilization().reqRefreshQuest();
    step(1);
    EXPECT_EQ(node("Image_card").worldBox().x, before) << run.edition;
  }
}

// The free refresh is still under way when the player asks for another one.
TEST_F(AllianceTaskMainViewTest, ARefreshCostsWhatItsButtonSaid) {
  openMain();
  const double before = gold();
  // The first answer needs 3 seconds. About 0.7 of them have passed when the button is tapped
  // again and still says Free; the 3 seconds that follow bring the answer while the question is
  // open. The OK comes after it, yet must be charged at the price shown when the question was
  // asked.
  replies({.seconds = 3});
  refreshQuests();
  openMain();
  EXPECT_TRUE(reads("Free"));
  tap("btnRewar");
  step(3);
  tap("OK");
  step(4);
  EXPECT_EQ(gold(), before);
}

// With the question turned off for today, the player would otherwise pay for quests that they
// haven't seen.
TEST_F(AllianceTaskMainViewTest, TwoQuickTapsBringNewQuestsOnce) {
  openMain();
  tap("btnRewar");
  tap("CheckBox_noMoreTip");
  tap("OK");
  step(1);
  const double before = gold();
  // A fixed point and not the node, so the second tap lands on the same spot 0.1 seconds later
  // whatever the first one has changed.
  const Point button = node("btnRewar").toWorld(Point{20, 20});
  for (int i = 0; i < 2; ++i) {
    tapAt(button);
    step(0.1);
  }
  step(1);
  // One refresh costs 20 gold here; if both taps had counted, more would be gone.
  EXPECT_EQ(gold(), before - 20);
}

TEST_F(AllianceTaskMainViewTest, NoQuestIsBoughtInAPhaseWithoutQuests) {
  using namespace gMobilizationActivityStatus;
  for (int status : {ACTIVITY_PREPAREING, ACTIVITY_CALCULATE}) {
    begin();
    mobilization().setState(status);
    openMain();
    const double before = gold();
    // Calls the controller directly, past any lock on the screen. It asks twice because a free
    // refresh would leave the gold untouched even if it went through.
    for (int i = 0; i < 2; ++i) mobilization().reqRefreshQuest();
    EXPECT_EQ(gold(), before) << status;
  }
}

TEST_F(AllianceTaskMainViewTest, TheNoticeOfAPhaseGoesWhenThePhaseEnds) {
  using namespace gMobilizationActivityStatus;
  mobilization().setState(ACTIVITY_PREPAREING);
  openMain();
  EXPECT_TRUE(reads("The mobilization begins on"));
  for (int status : {ACTIVITY_OPEN, ACTIVITY_CALCULATE}) {
    mobilization().setState(status);
    // The view isn't reopened, so it has to drop the notice itself within this time.
    step(1.2);
    EXPECT_FALSE(reads("The mobilization begins on")) << status;
  }
}

TEST_F(AllianceTaskMainViewTest, SharesAreZeroWhileTheAllianceHasNoPoints) {
  // Passing through the preparation into the open phase starts a round without points. A member's
  // share would then be a division by zero, and has to read 0.00%.
  mobilization().setState(gMobilizationActivityStatus::ACTIVITY_PREPAREING);
  mobilization().setState(gMobilizationActivityStatus::ACTIVITY_OPEN);
  openMain();
  tap("Members");
  step(0.2);
  EXPECT_EQ(text("Text_Proportion"), "0.00%");
}

TEST_F(AllianceTaskMainViewTest, AQuestIsCollectedOnce) {
  openMain();
  const double food = playerGoods::count(100002);
  tap(beside("Start 1 building job.", "Button_claim"));
  step(3);
  EXPECT_EQ(playerGoods::count(100002), food + 3);
  EXPECT_FALSE(isShown("Button_claim"));
}

// The list of quests stays open below the arena, and must not show the arena's reward as well.
TEST_F(AllianceTaskMainViewTest, ARewardShowsOnceWhereverItIsCollected) {
  openMain();
  refreshQuests();
  step(3);
  tap(beside("Win 3 fights in the arena.", "Button_go"));
  step(1);
  tap("Button_reward");
  step(0.5);
  forget();
  tap("Claim");
  step(0.3);
  EXPECT_EQ(opened("animationMailGainItems").size(), 1u);

  begin();
  openMain();
  // The claim is answered after 3 seconds, and the refresh is requested meanwhile. Both could pay
  // for the same finished quest, and the 6 seconds below leave room for both answers.
  replies({.seconds = 3});
  tap(beside("Start 1 building job.", "Button_claim"));
  refreshQuests();
  forget();
  step(6);
  EXPECT_EQ(opened("animationMailGainItems").size(), 1u) << "the refresh finds it collected";
}

TEST_F(AllianceTaskMainViewTest, ItsMarkCountsTheQuestsThatAreDone) {
  openMain();
  // Gives an empty text when the mark is hidden, so "" below means no mark at all and not a mark
  // without a number.
  const auto marked = [this] {
    return isShown("Node_red_reward") ? text("Node_red_reward") : std::string();
  };
  EXPECT_EQ(marked(), "1");
  // Completes a second quest while the screen is open; collecting both afterwards has to remove
  // the mark.
  tasks::advance(90001, 5);
  step(0.2);
  EXPECT_EQ(marked(), "2");
  for (int quest : {90001, 90002}) module<taskCtrl>().reqGetTaskReward(quest);
  step(0.2);
  EXPECT_EQ(marked(), "");
}
