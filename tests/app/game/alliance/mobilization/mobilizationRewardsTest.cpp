/*
 * Checks what the mobilization brings once it is settled: the reward chosen for each stage, the
 * result, the mail for a place in the group and the rankings. open shows a view together with the
 * state its sample needs, whereas openPanel shows it on top of the state a test has already built.
 * Choices go from the widgets to playerMobilizationCtrl, and claiming turns them into goods, which
 * playerGoods then counts. Several tests change scores, the player's alliance or his status, and
 * those changes have to come before the phase moves on, since the settlement works with what it
 * finds.
 */
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "clientTest.h"
#include "engine/scene/touch.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class MobilizationRewardsTest : public ClientTest {
 protected:
  playerMobilizationCtrl& mobilization() { return module<playerMobilizationCtrl>(); }
  // Chooses one of a stage's three rewards; `option` is 1 to 3.
  void choose(std::string_view stage, int option) {
    // The rows use the same node names, so the way leads from the stage's label to the item beside
    // it, and from there to the button within.
    tap(beside(stage, "item_" + std::to_string(option)).at("Button_show"));
    step(0.2);
  }
};

TEST_F(MobilizationRewardsTest, EachStageReachedNeedsAChoice) {
  open("allianceTaskReward");  // three stages are reached; stage 1's reward is chosen
  step(0.5);
  tap("btn_award");
  EXPECT_TRUE(reads("Choose a reward for each stage"));
  step(1);
  choose("Stage 2", 1);
  choose("Stage 3", 1);
  // Stage 4 isn't reached, so choosing for it adds nothing: the 3 below are the choice for stage 1
  // made before and those for stages 2 and 3.
  choose("Stage 4", 1);
  EXPECT_EQ(mobilization().getSelectInfo().count(), 3);
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  tap("btn_award");
  step(1);
  EXPECT_EQ(text("Text_btnTitle"), "Claim") << "a refusal is no success";
}

TEST_F(MobilizationRewardsTest, ChoicesOutliveTheScreen) {
  open("allianceTaskReward");
  step(0.5);
  choose("Stage 2", 3);
  choose("Stage 3", 1);
  tap("Button_close");
  step(0.5);
  const double prize = playerGoods::count(301101), time = playerGoods::count(200102);
  // Not open, which would set up the sample's state again, and with it the choices that are to be
  // found here.
  openPanel("allianceTaskReward");
  step(0.5);
  tap("btn_award");
  step(1);
  EXPECT_EQ(text("Text_btnTitle"), "Claimed");
  // The third option of stage 2 brings these 2, which shows that the choice made before closing
  // was the one paid out.
  EXPECT_EQ(playerGoods::count(301101), prize + 2);
  EXPECT_EQ(playerGoods::count(200102), time + 6);
}

TEST_F(MobilizationRewardsTest, WhatIsChosenCountsThoughTheScreenStandsOpenToTheEnd) {
  open("allianceTaskReward");
  step(0.5);
  choose("Stage 2", 3);
  const double prize = playerGoods::count(301101);
  // Two days go by without a tap on the claim button; the reward that was chosen has to be granted
  // all the same.
  clock_.step(2 * 86400);
  step(1.5);
  EXPECT_EQ(playerGoods::count(301101), prize + 2);
}

TEST_F(MobilizationRewardsTest, AnEarlierChoiceThatArrivesLaterCountsNoMore) {
  open("allianceTaskReward");
  step(0.5);
  // The first choice is answered after 5 seconds and the second at once, so the answers come in
  // reverse order. The 6 seconds below let the late one arrive, and it must not put option 1 back
  // in place of 3.
  replies({.seconds = 5});
  choose("Stage 2", 1);
  replies({});
  choose("Stage 2", 3);
  tap("Button_close");
  step(6);
  EXPECT_EQ(mobilization().getPersonalMissionData()["choices"][2].num(), 3);
}

TEST_F(MobilizationRewardsTest, BeforeTheSettlementNothingIsChosen) {
  // This sample shows the rewards ahead of the settlement: there is nothing to claim, and a tap on
  // an option must not be recorded.
  open("allianceTaskReward/preview");
  step(0.5);
  EXPECT_FALSE(isShown("btn_award"));
  choose("Stage 1", 1);
  EXPECT_TRUE(mobilization().getSelectInfo().isEmpty());
}

TEST_F(MobilizationRewardsTest, APlayerWhoGetsNoRewardsIsToldWhy) {
  using namespace gMobilizationAliStatus;
  for (auto [status, note] :
       {std::pair{STATUS_NOT_CASTLE_NOTENOUGH, "Your castle must reach level 15."},
        {STATUS_NOT_JOIN_WHEN_START, "You weren't in an alliance"}}) {
    mobilization().setPlayerStatus(status);
    open("allianceTaskReward");
    step(0.5);
    EXPECT_TRUE(reads(note));
  }
}

TEST_F(MobilizationRewardsTest, AMemberWhoEarnedNoPointsGetsNoStageRewards) {
  EXPECT_EQ(mobilization().getStageAwardCount(), 0);
  open("allianceTaskReward");
  // Opening the sample brings the state in which awards wait. That gives the zero after the next
  // line its meaning: it comes from the missing points alone.
  EXPECT_GT(mobilization().getStageAwardCount(), 0);
  records("mobilization")["alliance"].table().set("psnScore", 0);
  EXPECT_EQ(mobilization().getStageAwardCount(), 0);
  openPanel("allianceTaskReward");
  step(0.5);
  EXPECT_TRUE(reads("Members with points choose"));
}

TEST_F(MobilizationRewardsTest, EachRewardTellsAboutItselfUnderTheFinger) {
  open("allianceTaskRewardView");
  step(0.5);
  const Point reward = node("Button_28").toWorld(Point{20, 20});
  // Speaks to the dispatcher directly, because a tap would lift the finger at once and the hint is
  // to be read while it rests there.
  TouchDispatcher& fingers = TouchDispatcher::get();
  // The second round shows that hiding the hint doesn't keep it from coming back.
  for (int time = 1; time <= 2; ++time) {
    fingers.began(0, reward);
    step(0.1);
    EXPECT_TRUE(reads("A purse with 100 gold.")) << "time " << time;
    fingers.ended(0, reward);
    step(0.1);
    EXPECT_FALSE(reads("A purse with 100 gold."));
  }
}

TEST_F(MobilizationRewardsTest, AnOrderTellsWhoCantUseItWhatIsMissing) {
  using namespace gMobilizationAliStatus;
  constexpr int kOrder = 811037;
  // One order serves all three cases, since a refusal must leave it in the backpack.
  playerGoods::gain(kOrder, 1);
  for (auto [status, why] : {std::pair{STATUS_NOT_CASTLE_NOTENOUGH, "Your castle must reach"},
                             {STATUS_NOT_ORIGIN_ALLIANCE, "with another alliance"},
                             {STATUS_NOT_JOIN_WHEN_START, "You weren't in an alliance"}}) {
    mobilization().setPlayerStatus(status);
    module<backpackCtrl>().reqUseItem(kOrder, 1);
    step(0.2);
    EXPECT_TRUE(reads(why));
    EXPECT_EQ(playerGoods::count(kOrder), 1);
  }
}

// The second edition shows a medal for each of these places.
TEST_F(MobilizationRewardsTest, EachOfTheFirstThreePlacesHasItsOwnRow) {
  for (int league : {1, 2, 3, 4}) {
    const Table rows = mobilizationltCtrl::getNewRankReward(league);
    // The second entry of a row's rank has to be the row's own number. If two of these places
    // shared a row, at least one of them would fail.
    for (int place : {1, 2, 3}) EXPECT_EQ(rows[place]["rank"][2].num(), place) << league;
  }
}

TEST_F(MobilizationRewardsTest, TheResultTellsWhereTheAllianceGoes) {
  // The three samples differ in where the alliance ends up: it rises, falls or stays.
  for (auto [sample, says] : {std::pair{"allianceTaskResult", "rises to the Gold league!"},
                              {"allianceTaskResult/falls", "falls to the Silver league."},
                              {"allianceTaskResult/stays", "stays in the Bronze league."}}) {
    open(sample);
    EXPECT_TRUE(reads(says)) << says;
    forget();
    tap("btn_award");
    EXPECT_EQ(opened(), "allianceTaskReward");
  }
  // The result can still be opened by someone who has changed alliance, but its button leads to no
  // rewards and tells him whom he plays for.
  mobilization().setPlayerStatus(gMobilizationAliStatus::STATUS_NOT_ORIGIN_ALLIANCE);
  open("allianceTaskResult");
  forget();
  tap("btn_award");
  EXPECT_EQ(opened(), "");
  EXPECT_TRUE(reads("You take part with [HBL] Harbour Lights."));
}

TEST_F(MobilizationRewardsTest, TheResultIsThatOfTheAllianceThatTookPart) {
  // The renaming comes before the move, while the player is still in the alliance that took part.
  // The result must show its new name, and not that of the alliance he joins next.
  module<allianceMgr>().getAllianceInfo().property().name("Night Owls");
  module<realmWorld>().own().minfo().aid(3331);
  open("allianceTaskResult");
  EXPECT_EQ(text("text_name"), "[HBL] Night Owls");
}

// A player who joined the alliance after the mobilization began isn't told its place and stage.
TEST_F(MobilizationRewardsTest, AMemberWhoJoinedTooLateReadsThatInPlaceOfAResult) {
  using namespace gMobilizationActivityStatus;
  Member self = module<realmWorld>().own();
  mobilization().setState(ACTIVITY_PREPAREING);
  // He has no alliance at the moment the round opens, and joins one just after it. The order of
  // these steps is what makes him too late.
  self.minfo().aid(0);
  mobilization().setState(ACTIVITY_OPEN);
  self.minfo().aid(3331);
  for (const Value& entry : records("mobilization")["groupRanking"].table().values())
    entry.table().set("score", 5000);
  open("allianceTaskQuest");
  const std::string progress = text("text_percent");
  EXPECT_TRUE(progress.starts_with("0/")) << progress;
  open("allianceTaskView");
  EXPECT_FALSE(isShown("btn_rank"));
  VornDSendMessage("MESSAGE_ALLIANCE_TASK_UPDATE_SCORE");  // sent every hour, when others score
  EXPECT_EQ(text("text_percent"), progress);
  mobilization().setState(ACTIVITY_CALCULATE);
  step(0.2);  // the new state closes the view
  open("eventUIShowView");
  drag(node("Top_Size_ScrollView_list"), {0, 400});
  step(1);
  forget();
  tap("Alliance Mobilization");
  EXPECT_EQ(opened(), "");
  EXPECT_TRUE(reads("weren't in this alliance yet, or it had fewer than 25 members"));
}

TEST_F(MobilizationRewardsTest, TheResultShowsWhatIsClaimed) {
  open("allianceTaskResult");
  EXPECT_EQ(text("Text_btnTItle"), "Choose rewards");
  // Pairs of stage and option, sent past the reward screen. The result is already open and has to
  // change its button by itself.
  mobilization().reqGetStageAward({{1, 2}, {2, 1}, {3, 3}});
  step(0.1);
  EXPECT_EQ(text("Text_btnTItle"), "Claimed");
}

TEST_F(MobilizationRewardsTest, AMailTellsWhatThePlaceInTheGroupBrings) {
  // Set before the settlement, which fixes the places: 50,000 points put the alliance first in its
  // group, and the mail names that place with its rewards.
  records("mobilization")["alliance"].table().set("score", 50000);
  mobilization().setState(gMobilizationActivityStatus::ACTIVITY_CALCULATE);
  open("mailView");
  step(0.5);
  tap("Alliance Mobilization");
  step(0.5);
  EXPECT_TRUE(reads("number 1 in its group"));
  EXPECT_TRUE(reads("3-Hour Speed-Up: 5"));
}

TEST_F(MobilizationRewardsTest, APlaceInTheGroupBringsNothingBeforeTheStageThatItsRewardsName) {
  open("allianceTaskGroupRankView");
  EXPECT_TRUE(reads("that complete stage 3"));
  // With its rivals at 0, the alliance is first in its group at 7,199 points. So it isn't the
  // place that keeps the mail away, but the missing stage.
  for (const Value& entry : records("mobilization")["groupRanking"].table().values())
    entry.table().set("score", 0);
  records("mobilization")["alliance"].table().set("score", 7199);  // one point short of stage 3
  mobilization().setState(gMobilizationActivityStatus::ACTIVITY_CALCULATE);
  open("mailView");
  step(0.5);
  EXPECT_FALSE(reads("Alliance Mobilization"));
}

TEST_F(MobilizationRewardsTest, RankingsComePageByPage) {
  open("allianceTaskRankingsView");
  tap("btn_player");  // the first page of alliances loads in the background
  step(0.5);
  EXPECT_TRUE(reads("Your place: 1"));
  EXPECT_TRUE(reads("7.55%"));
  tap("btn_alliance");
  EXPECT_TRUE(reads("[MRA] Maré Alta#12"));
  EXPECT_TRUE(reads("Your alliance: rank 8"));
  ScrollView& list = static_cast<ScrollView&>(node("Top_Size_ScrollView_alliance"));
  list.jumpToBottom();
  step(0.1);
  // This score lies beyond the first page. It has to be absent now and present after one pull,
  // while a second pull finds the end.
  EXPECT_FALSE(reads("2,540"));
  drag(node("Text_notice"), {0, 300});
  step(2);
  list.jumpToBottom();
  step(0.1);
  EXPECT_TRUE(reads("2,540"));
  drag(node("Text_notice"), {0, 300});
  step(2);
  EXPECT_EQ(text("Text_notice"), "That's all");
  forget();
  // Rows are tapped by their score here, and one that came with a later page must open the
  // alliance's details like the others, and just once.
  tap("2,540");
  step(0.5);
  EXPECT_EQ(opened("allianceInfoView").size(), 1u);
}
