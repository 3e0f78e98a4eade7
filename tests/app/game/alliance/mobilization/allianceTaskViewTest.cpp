/*
 * Follows the tasks of the alliance's board through their states: offered, accepted, under way,
 * complete or timed out, and finally handed in, given up or deleted. Tests act through the widgets
 * or the controller's requests, and shift progress, rank, alliance, phase or clock underneath an
 * open view to see whether it keeps up. The player's current task, the shared mission list and the
 * scores belong to playerMobilizationCtrl, so a change made there has to turn up on screen after a
 * step. Jumps of clock_ are followed by such a step, which gives the client time to notice them.
 */
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/game/alliance/mobilization/mobilizationTask.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "clientTest.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

using namespace gMobilizationAliStatus;
using namespace gMobilizationActivityStatus;

class AllianceTaskViewTest : public ClientTest {
 protected:
  playerMobilizationCtrl& mobilization() { return module<playerMobilizationCtrl>(); }
  // Looks the current task up at each call, so it follows the player from one task to the next.
  // Writing through it changes the real progress, which is how tests finish a task without playing
  // it.
  MobilizationTask own() { return mobilization().getPersonalMissionData()["curmission"].table(); }
  // How many rewards of the mobilization wait for the player.
  int waiting() {
    constexpr int id = gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY;
    return module<activityShowCtrl>().getReceiveStatusAndNum(id).count;
  }
  // The second after the tap gives answers and new panels time to appear. Tests that need two
  // actions in quick succession use tap or tapAt instead.
  void press(std::string_view what) {
    tap(what);
    step(1);
  }
  // Finds the task by its "Points +80", so it works for the one that the player starts with, and
  // not for one accepted later.
  void giveUpOwn() {
    press("Points +80");
    press("Give up");
    press("OK");
  }
};

TEST_F(AllianceTaskViewTest, ATaskGoesItsWholeWay) {
  open("allianceTaskView");
  step(0.5);
  press("btnGet");
  EXPECT_TRUE(reads("Finish your own task first"));
  // Lets time pass, so that the same words found next belong to the second refusal and not to the
  // first notice.
  step(5);
  press("Gather 100,000 wood");
  EXPECT_TRUE(reads("Finish your own task first"));
  press("Button_close");
  giveUpOwn();
  EXPECT_TRUE(reads("No task yet"));
  press("No task yet");
  EXPECT_TRUE(reads("Accept one of your alliance's tasks."));

  press("Gather 100,000 wood");
  press("btn_accept");
  EXPECT_EQ(own().tasktypeid(), gMobiMissionTypeDef::COLLECT_WOOD);
  EXPECT_TRUE(reads("Tasks left: 2"));
  // Twice the 100,000 that the task asks for; going past the goal must finish it just the same.
  own().curnum(200000);
  step(2);
  EXPECT_TRUE(reads("Done!"));
  press("Done!");
  press("Submit");
  EXPECT_TRUE(reads("Alliance points: 7,510"));
  EXPECT_TRUE(reads("No task yet"));
  EXPECT_TRUE(reads("has finished Timber!"));
}

TEST_F(AllianceTaskViewTest, WhatThePlayerDoesCounts) {
  tellDeed(PlayerDeed::Donate, 19);
  // Donations don't move a task that asks for help. From 17, the first 5 helps make 22 of 25, so
  // it is still under way. The next 5 would make 27, but the count stops at 25 and the task is
  // complete.
  EXPECT_EQ(own().curnum(), 17) << "he is to help members";
  tellDeed(PlayerDeed::Help, 5);
  step(1.1);
  EXPECT_EQ(own().taskstatus(), gMobilizationTaskStatus::TASK_STATUS_DOING);
  EXPECT_EQ(waiting(), 0);
  tellDeed(PlayerDeed::Help, 5);
  step(1.1);
  EXPECT_EQ(own().taskstatus(), gMobilizationTaskStatus::TASK_STATUS_COMPLETE);
  EXPECT_EQ(own().curnum(), 25);
  EXPECT_EQ(waiting(), 1) << "he can hand it in";

  mobilization().reqMissionComplete(own().tasktypeid());
  EXPECT_EQ(waiting(), 0);
  mobilization().reqMissionAccept(10);
  playerGoods::gain(gIDDef::GOLD, 1000);
  // This task counts gold that is spent: the 1,000 gained before leave it at 0, and the 400 paid
  // here are its whole progress.
  playerGoods::pay(gIDDef::GOLD, 400);
  EXPECT_EQ(own().curnum(), 400);

  open("allianceTaskMainView");
  EXPECT_TRUE(reads("3/5"));
  // The quest screen is already open, so its count has to move from 3/5 to 4/5 without being
  // opened again.
  tellDeed(PlayerDeed::Gather);
  step(0.1);
  EXPECT_TRUE(reads("4/5"));
}

TEST_F(AllianceTaskViewTest, WhatIsDoneCountsAlsoWhenNobodyHandsItIn) {
  auto points = [this] { return (*mobilization().getAllianceMobiInfo())["psnScore"].num(); };
  // A finished task can be overtaken in two ways: its own time runs out, or the round goes into
  // settlement. Either way its points must be credited once and the task be gone.
  for (const bool isRoundOver : {false, true}) {
    begin();
    const double before = points(), worth = own().point();
    own().curnum(own().conditionnum());
    step(1.5);
    ASSERT_EQ(own().taskstatus(), gMobilizationTaskStatus::TASK_STATUS_COMPLETE);
    if (isRoundOver)
      mobilization().setState(ACTIVITY_CALCULATE);
    else
      clock_.step(9 * 3600);
    step(1.5);
    EXPECT_EQ(points(), before + worth) << isRoundOver;
    EXPECT_FALSE(mobilization().hasTask());
  }
}

TEST_F(AllianceTaskViewTest, OnlyMembersWhoHaveTheRightCanDeleteTasks) {
  MemberInfo self = module<realmWorld>().own().minfo();
  self.rank(gAllianceRank::R6);
  const std::string right = std::to_string(gAPermission::ALLIANCE_MOLIBITION_QUEST);
  // Gives the right to rank 3 and denies it to rank 4, against the order of ranks. A check that
  // merely compared ranks would fail here.
  module<permissionCtrl>().reqModifyPermission(Table{{right, Table{{"3", true}, {"4", false}}}});
  for (const auto& [rank, isAllowed] :
       {std::pair{gAllianceRank::R3, true}, {gAllianceRank::R4, false}}) {
    self.rank(rank);
    open("allianceTaskView");
    step(0.5);
    EXPECT_EQ(isShown("button_delete"), isAllowed) << rank;
  }
}

TEST_F(AllianceTaskViewTest, AMemberWhoLosesTheRightCanNoLongerDeleteTasks) {
  open("allianceTaskView");
  step(0.5);
  press("button_delete");
  // The rank drops while the question is already open, so the right has to be checked again at the
  // confirmation and not just when the button is drawn.
  module<realmWorld>().own().minfo().rank(gAllianceRank::R2);
  press("OK");  // confirms the deletion
  EXPECT_TRUE(reads("Only officers can do that."));
  VornDSendMessage("MESSAGE_ALLIACNE_MEMBER_UPDATE");  // as after a change of ranks or rights
  EXPECT_FALSE(isShown("button_delete"));
}

TEST_F(AllianceTaskViewTest, TooLateATaskCanOnlyBeGivenUp) {
  open("allianceTaskView");
  clock_.step(9 * 3600);
  step(1.5);
  EXPECT_EQ(own().taskstatus(), gMobilizationTaskStatus::TASK_STATUS_TIME_OUT);
  EXPECT_TRUE(reads("Over"));
  press("Over");
  // A task that is out of time can't be handed in; giving it up is what makes room for another.
  EXPECT_FALSE(isShown("btn_commit"));
  press("Give up");
  press("OK");
  EXPECT_TRUE(reads("No task yet"));
}

TEST_F(AllianceTaskViewTest, RefusalsFreeTheButtons) {
  open("allianceTaskView");
  step(0.5);
  giveUpOwn();
  // The refused accept must not leave the view waiting: after normal answers return, buying
  // another task has to work at once.
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  press("btnGet");
  step(1);
  replies({});
  forget();
  press("btn_add");
  press("OK");
  EXPECT_TRUE(reads("Tasks left: 4") || reads("Tasks left: 3"));
  EXPECT_FALSE(isShown("btn_add")) << "one more, and no second";
}

TEST_F(AllianceTaskViewTest, OnTheLastDayTasksTellTheTimeThatIsLeftForThem) {
  // The settlement begins in an hour, sooner than the tasks' own time would end, so the shorter of
  // the two has to be shown.
  mobilization().getActivityStatus().calculatetime()->finishTime(serviceFunctions::systemTime() +
                                                                 3600);
  open("allianceTaskView");
  step(90);
  // 3,600 seconds less 90 are 3,510, or 58:30. A reading of 00:59 would mean that the offer's
  // countdown lags behind.
  EXPECT_TRUE(reads("Time left: 00:58:"));
  EXPECT_FALSE(reads("1d 00:00:00") || reads("00:59:")) << "an offer";
  press("Gather 100,000 wood");
  step(60);
  // About 61 seconds more have gone, which leaves some 57:29, so the details must have counted
  // down too.
  EXPECT_FALSE(reads("00:58:")) << "its details";
  press("Button_close");
  giveUpOwn();
  press("btnGet");
  // The presses in between take a few seconds more, and an accepted task still shows 57 minutes,
  // not its full time.
  EXPECT_EQ(text("text_self_tip").substr(0, 5), "00:57");
}

TEST_F(AllianceTaskViewTest, WhatGetsDoneWhileItIsLookedAtIsHandedIn) {
  open("allianceTaskView");
  step(0.5);
  press("Points +80");
  press("Give up");
  // The task becomes complete while the question about giving it up is open. The OK that follows
  // must not throw away finished work, so the task stays and can be submitted.
  own().curnum(own().conditionnum());
  step(2);
  press("OK");  // confirms giving up
  EXPECT_TRUE(mobilization().hasTask());
  press("Submit");
  EXPECT_TRUE(reads("has finished Helping Hands"));
}

TEST_F(AllianceTaskViewTest, ABoughtTaskCanBeAcceptedAtOnce) {
  // With this count at 6 nothing more can be accepted, until one task is bought.
  mobilization().getPersonalMissionData().set("totalmissiontimes", 6);
  open("allianceTaskView");
  step(0.5);
  auto canAccept = [this] {
    // Offers have buttons of the same name, so this one is found by the words next to it, and anew
    // at each call. The cast holds as long as that node is a Button.
    return static_cast<Button&>(beside("Gather 100,000 wood", "btnGet")).isEnabled();
  };
  EXPECT_FALSE(canAccept());
  press("btn_add");
  press("OK");
  EXPECT_TRUE(canAccept());
}

TEST_F(AllianceTaskViewTest, TwoQuickTapsAcceptATaskWithoutAComplaint) {
  open("allianceTaskView");
  step(0.5);
  giveUpOwn();
  // Remembers the place and not the node, because accepting changes the board. The second tap, 0.1
  // seconds later, must neither accept again nor bring up the complaint.
  const Point button = node("btnGet").toWorld(Point{20, 20});
  for (int i = 0; i < 2; ++i) {
    tapAt(button);
    step(0.1);
  }
  EXPECT_TRUE(mobilization().hasTask());
  EXPECT_FALSE(reads("Finish your own task first"));
}

TEST_F(AllianceTaskViewTest, WithoutGoldNothingIsBought) {
  open("allianceTaskView");
  step(0.5);
  // Pays out the whole stock, whatever it is, so the purchase below can't be covered.
  playerGoods::pay(1001, playerGoods::count(1001));
  press("btn_add");
  press("OK");
  EXPECT_TRUE(reads("Get more gold now?")) << "and the way there";
  EXPECT_EQ(acceptsLeft(), 3);
}

TEST_F(AllianceTaskViewTest, ADeletedTaskIsReplacedAfterAWhile) {
  open("allianceTaskView");
  step(0.5);
  press("button_delete");
  EXPECT_TRUE(reads("in 30 minutes"));
  press("OK");
  // The table is read again after the wait below without being fetched anew, so it has to share
  // its contents with the controller.
  const Table tasks = (*mobilization().getAllianceMobiInfo())["MissionData"].table();
  EXPECT_GT(tasks[1]["deltime"].num(), 0);
  // 30 minutes less the one second that press lets pass.
  EXPECT_TRUE(reads("00:29:59"));
  clock_.step(1800);
  step(1.5);
  EXPECT_EQ(tasks[1]["deltime"].num(), 0);
  EXPECT_FALSE(reads("A new task is on its way."));
}

TEST_F(AllianceTaskViewTest, ATaskThatTookTheDeletedOnesPlaceStays) {
  // Accepting takes a second to be answered, and the question about deleting is opened meanwhile.
  // In one run the answer arrives before the OK, in the other after it. Both times a new task
  // stands in the first place, and the deletion meant for the old one must not hit it.
  for (const bool isAnswered : {true, false}) {
    begin();
    open("allianceTaskView");
    step(0.5);
    giveUpOwn();
    replies({.seconds = 1});
    // Uses tap, since press would wait for just the second that the answer takes.
    tap("btnGet");
    tap("button_delete");
    if (isAnswered) step(2);
    tap("OK");
    step(3);
    ASSERT_TRUE(mobilization().hasTask());
    // A deltime of 0 means that the task in the first place isn't marked as deleted.
    const MobilizationTask next = (*mobilization().getAllianceMobiInfo())["MissionData"][1].table();
    EXPECT_EQ(next.deltime(), 0) << isAnswered;
  }
}

TEST_F(AllianceTaskViewTest, TellsWhoCantTakePart) {
  // The alliance has been renamed since the tasks began.
  module<allianceMgr>().getAllianceInfo().property().name("Night Owls");
  for (auto [status, tip] :
       {std::pair{STATUS_NOT_CASTLE_NOTENOUGH, "Your castle must reach level 15"},
        {STATUS_ALLIANCE_UNORGANIZED, "fewer than 25 members"},
        {STATUS_NOT_ORIGIN_ALLIANCE, "You take part with [HBL] Night Owls."},
        {STATUS_NOT_ORIGIN_ALLIANCE_AND_NO_ALI, "You take part with [HBL] Night Owls."},
        {STATUS_NOT_JOIN_WHEN_START, "You weren't in an alliance"}}) {
    mobilization().setPlayerStatus(status);
    open("allianceTaskView");
    step(0.5);
    // Drops the opening of the view itself, so that the empty result below proves that the award
    // button led nowhere.
    forget();
    EXPECT_TRUE(reads(tip)) << tip;
    EXPECT_FALSE(isShown("ScrollView_events"));
    tap("btn_award");
    EXPECT_EQ(opened(), "");
  }
}

TEST_F(AllianceTaskViewTest, EachRoundCountsForThePresentAlliance) {
  Member self = module<realmWorld>().own();
  // Changing alliance in the middle of a round makes the player an outsider to it, and the
  // settlement then holds no reward for him. When the next round opens, the alliance he is in by
  // then becomes the one he plays for.
  self.minfo().aid(3331);
  EXPECT_EQ(mobilization().getUserMobiAliStatus(), STATUS_NOT_ORIGIN_ALLIANCE);
  mobilization().setState(ACTIVITY_CALCULATE);
  EXPECT_FALSE(mobilization().getReceiveStatusAndNum().isThere);
  mobilization().setState(ACTIVITY_PREPAREING);
  mobilization().setState(ACTIVITY_OPEN);
  EXPECT_EQ(mobilization().getUserMobiAliStatus(), STATUS_NORMAL);
  EXPECT_EQ(originAllianceName(), "[MRA] Maré Alta");
  EXPECT_EQ(mobilization().getGroupRankInfo()["currank"].num(), 1);
}

TEST_F(AllianceTaskViewTest, RankingsTellThePlaceOfTheAllianceThatThePlayerIsInNow) {
  module<realmWorld>().own().minfo().aid(3331);
  open("allianceTaskView");
  EXPECT_TRUE(reads("Alliance points: 13,902"));
  press("btn_rank");
  EXPECT_TRUE(reads("13,902"));
  EXPECT_EQ(text("Text_rank"), "Your alliance: rank 1") << "not that of his former one";
  press("Members");
  // The list is that of his present alliance, for which he hasn't taken part, so he has no place
  // in it.
  EXPECT_EQ(text("Text_rank"), "Unranked");
  const Table members = mobilization().getAllianceRankInfo()["rankdata"].table();
  // Without this an empty list would let the loop below pass without checking anything.
  EXPECT_GT(members.size(), 0);
  for (const Value& row : members.values())
    EXPECT_EQ(module<realmWorld>().lord(row["uid"])->minfo().aid(), 3331);
}

TEST_F(AllianceTaskViewTest, TheRankingEndsAlsoOnceAnAllianceOfTheGroupIsDissolved) {
  realmWorld& world = module<realmWorld>();
  // The group now has one alliance fewer than was entered in it. The list must still reach its end
  // and not wait for a row that can't come.
  world.dissolve(*world.alliance(3428));
  open("allianceTaskRankingsView");
  step(0.2);
  ScrollView& list = static_cast<ScrollView&>(node("Top_Size_ScrollView_alliance"));
  for (int pull = 0; pull < 2; ++pull) {
    // The notice stands at the end of the list, so it has to be scrolled into reach before it can
    // be pulled for the next page.
    list.jumpToBottom();
    step(0.1);
    drag(node("Text_notice"), {0, 300});
    step(2);
  }
  EXPECT_EQ(text("Text_notice"), "That's all");
}

TEST_F(AllianceTaskViewTest, TheListOfStagesMarksTheOneThatTheBoardTells) {
  module<realmWorld>().own().minfo().aid(3331);
  open("allianceTaskView");
  EXPECT_EQ(text("text_level"), "5");
  press("icon_level");
  // This alliance has 13,902 points, short of the 20,000, so stage 5 is the one it is working on,
  // and the same stage must be marked in the list.
  EXPECT_TRUE(beside("20000", "Image_yellow").isShown()) << "what stage 5 takes";
}

TEST_F(AllianceTaskViewTest, ButtonsLeadToTheirScreens) {
  for (auto [button, screen] : {std::pair{"btn_award", "allianceTaskReward"},
                                {"btn_rank", "allianceTaskRankingsView"},
                                {"icon_level", "commonInstruction"}}) {
    open("allianceTaskView");
    step(0.5);
    forget();
    tap(button);
    EXPECT_EQ(opened(), screen);
  }
}

TEST_F(AllianceTaskViewTest, TheLogStandsInPlaceOfTheTasks) {
  open("allianceTaskView");
  step(0.5);
  press("log_bg2");
  EXPECT_FALSE(isShown("ScrollView_events"));
  ScrollView& list = static_cast<ScrollView&>(node("ScrollView_Log"));
  EXPECT_TRUE(reads("has finished Late Nights"));
  // The log begins with 10 entries and grows to 24 as its end is pulled; the count must be exact,
  // so a page that was loaded twice would show.
  EXPECT_EQ(mobilization().getOperateLog().size(), 10);
  for (int pages = 0; pages < 3; ++pages) {
    list.jumpToBottom();
    step(0.1);
    drag(node("Text_notice"), {0, 300});
    step(2);
  }
  EXPECT_EQ(mobilization().getOperateLog().size(), 24);
  press("Button_closeLog");
  EXPECT_TRUE(isShown("ScrollView_events"));
}

TEST_F(AllianceTaskViewTest, TheSettlementClosesIt) {
  open("allianceTaskView");
  mobilization().setState(ACTIVITY_PREPAREING);
  step(1);
  EXPECT_TRUE(reads("The mobilization begins on"));
  EXPECT_TRUE(reads("Alliance points: 0"));
  // A day later the preparation is over, and the view that stayed open has to change from the
  // notice to the board of tasks.
  clock_.step(86400);
  step(1.5);
  EXPECT_TRUE(reads("No task yet"));
  mobilization().setState(ACTIVITY_CALCULATE);
  step(1);
  EXPECT_FALSE(reads("Alliance points"));
}
