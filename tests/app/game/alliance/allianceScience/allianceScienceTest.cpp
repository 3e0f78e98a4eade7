/*
 * Plays through the screens for alliance technologies and compares their texts with the state
 * behind them. The fixture's helpers reach that state through the modules, so a test can set
 * points, stars or rank, open a screen on them and look again after the answer. Time passes only
 * as a test asks: step() lets the game run on, while clock_.step() jumps over longer spans.
 * Several tests use replies() to delay, refuse or lose answers, which must be set before the tap
 * it is meant for.
 */
#include "app/common/dialogs/loading.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/others/realmWorld.h"
#include "clientTest.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/touch.h"

class AllianceScienceTest : public ClientTest {
 protected:
  allianceScience& science() { return module<allianceScience>(); }
  // The result stands for the shared record: a test writes through the temporary, as in
  // technology(32006).star(4), and the screens see the change. The id must have data, because it
  // is dereferenced unchecked.
  AllianceTechnology technology(int id) { return *science().getScienceData(id); }
  DonateInfo donations() { return *science().getDonateInfo(); }
  void setRank(int rank) { module<memberMgr>().getOwnMember().minfo().rank(rank); }
  // A finish time of 0 lies far in the past, and the 1.1 seconds let the game notice it. A
  // research must be running, since the queue is dereferenced unchecked.
  void endResearch() {
    science().queryQueue(SCIENCE_RESEARCH_QUEUE)->finishTime(0);
    step(1.1);
  }
  void openDonations(int id) {
    open("allianceScienceInfoView", {technology(id)});
    step(0.2);
  }
};

TEST_F(AllianceScienceTest, AMemberGivesResourcesAndGold) {
  open("allianceScienceView");
  tap(beside("Infantry Attack", "Panel_touch"));
  step(0.2);
  const double points = technology(32005).point(), gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_donate");
  step(0.2);
  EXPECT_TRUE(reads("6/20"));
  tap("Button_gold");
  step(0.2);
  // Gold donations have a count of their own, so the one for resources stays at 6.
  EXPECT_EQ(donations().donateGlodCount(), 2);
  EXPECT_LT(playerGoods::count(gIDDef::GOLD), gold);
  EXPECT_EQ(donations().donateCount(), 6);
  EXPECT_GE(technology(32005).point(), points + 20);
}

TEST_F(AllianceScienceTest, TheLastStarLeadsToTheResearch) {
  // Only one technology can be researched at a time, so the queue must be free before Button_15
  // can begin another.
  endResearch();
  technology(32006).star(4);
  // One star takes 7200 / 5 = 1440 points, so 1435 leaves five missing and a single donation fills
  // the fifth star.
  technology(32006).point(7200 / 5 - 5);
  openDonations(32006);
  forget();
  tap("Button_donate");
  step(0.5);
  EXPECT_TRUE(isShown("Button_15"));
  EXPECT_EQ(sent("MESSAGE_ALLIACNE_DONATE_VIEW_CLOSE").size(), 1u);
  tap("Button_15");
  step(0.2);
  EXPECT_EQ(science().queryQueue(SCIENCE_RESEARCH_QUEUE)->data()["sciid"].num(), 32006);
}

// The old research's countdown must go even if new research begins at the same moment.
TEST_F(AllianceScienceTest, TheTimeLeftGoesWithItsResearch) {
  setRank(gAllianceRank::R3);
  open("allianceScienceInfoFullLvView/researching");
  step(1.1);
  EXPECT_TRUE(reads("Done in"));
  constexpr double kAlliesPause = 900;  // seconds between officers' research decisions
  const double now = serviceFunctions::systemTime();
  Queue research = *science().queryQueue(SCIENCE_RESEARCH_QUEUE);
  // Moves the end to the next multiple of 900, the moment when officers may decide again. With now
  // = 1000 that is (1 + 1) * 900 = 1800; a time that is itself a multiple goes on to the following
  // one, so the end always lies ahead.
  research.finishTime((std::floor(now / kAlliesPause) + 1) * kAlliesPause);
  clock_.step(research.getRemainTime());
  step(2);
  // Without new research the countdown would be gone anyway, and the check below would prove
  // nothing.
  ASSERT_TRUE(science().queryQueue(SCIENCE_RESEARCH_QUEUE));
  EXPECT_FALSE(reads("Done in"));
}

TEST_F(AllianceScienceTest, AMemberWhoLooksOnSeesTheResearchThatOfficersBegin) {
  constexpr double kAlliesPause = 900;
  setRank(gAllianceRank::R3);
  endResearch();
  open("allianceScienceInfoFullLvView");
  EXPECT_TRUE(reads("can begin the research."));
  // A jump of one whole pause crosses exactly one multiple of 900, wherever it starts, so the
  // officers get one chance to decide.
  clock_.step(kAlliesPause);
  step(1.1);
  EXPECT_TRUE(reads("Done in 04:"));
  EXPECT_FALSE(reads("can begin the research."));
}

TEST_F(AllianceScienceTest, TheLogTellsWhenAResearchEndedWhileThePlayerWasAway) {
  // Must be read before the jump, while the queue still holds this research.
  const double end = science().queryQueue(SCIENCE_RESEARCH_QUEUE)->finishTime();
  clock_.step(2 * 86400);
  step(1.1);
  // Holds the time of the entry passed last, beginning with the present. The log must run from new
  // to old across the days as well, with no entry in the future.
  double newer = serviceFunctions::systemTime();
  std::vector<double> ended;
  for (const AllianceLogGroup& day : module<allianceLog>().getLogList())
    for (const AllianceLogRecord& log : day.data()) {
      EXPECT_LE(log.time(), newer);
      newer = log.time();
      if (log.data()["tech"].num() == 32010) ended.push_back(log.time());
    }
  // Exactly one entry, dated with the planned end and not with the player's return two days later.
  EXPECT_EQ(ended, std::vector{end});
}

// An officer begins the research before the answer to the donation arrives.
TEST_F(AllianceScienceTest, FullStarsShowTheResearchThatRuns) {
  technology(32010).star(4);
  openDonations(32010);
  open("allianceWarJijieTip");  // a pop-up that leaves the screen visible
  // Changes the state behind the open screen; the message below makes it look again. With five
  // stars it must show the time of the running research instead of the button that begins one.
  technology(32010).star(5);
  VornDSendMessage("MESSAGE_ALLIANCE_DONATE_INIT_BACK");
  step(0.2);
  EXPECT_TRUE(reads("Done in 01:"));
  EXPECT_FALSE(isShown("Button_15"));
}

TEST_F(AllianceScienceTest, APlayerWhoBuysFoodForADonationIsNotInterruptedByOtherDonors) {
  // In the first round the question about the missing food is still open when the last star comes,
  // and it must vanish with the screen. In the second the player has agreed and is looking at what
  // he can buy, which must stay.
  for (const bool isBuying : {false, true}) {
    SCOPED_TRACE(isBuying);
    // Each round needs a fresh game, because the first leaves the technology with five stars.
    begin();
    playerGoods::pay(gIDDef::FOOD, playerGoods::count(gIDDef::FOOD));
    openDonations(33002);
    tap("Button_donate");
    if (isBuying) tap("OK");
    technology(33002).star(5);
    VornDSendMessage("MESSAGE_ALLIANCE_DONATE_INIT_BACK");
    step(0.5);
    EXPECT_FALSE(reads("Infantry Defence"));
    EXPECT_FALSE(reads("Get what is missing?"));
    EXPECT_EQ(reads("/8K"), isBuying);
  }
}

TEST_F(AllianceScienceTest, AHeldButtonAsksOnceAtATime) {
  openDonations(32006);
  // Plenty of food keeps the question about missing resources from breaking the series.
  playerGoods::gain(gIDDef::FOOD, 1e7);
  const int before = donations().donateCount();
  replies({.seconds = 1});
  Node& button = node("Button_donate");
  const Point at = button.toWorld({button.width() / 2, button.height() / 2});
  TouchDispatcher::get().began(0, at);
  step(3.9);  // donates after 0.5 s, then again after each answer
  // With answers that take 1 s, the donations asked for at 0.5, 1.5 and 2.5 s are counted at 1.5,
  // 2.5 and 3.5 s. The fourth is still under way at 3.9 s.
  EXPECT_EQ(donations().donateCount(), before - 3);
  TouchDispatcher::get().ended(0, at);
}

TEST_F(AllianceScienceTest, NeitherARefusalNorALostAnswerBlocksTheButtons) {
  openDonations(32006);
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  tap("Button_donate");
  step(0.5);
  replies({.isLost = true});
  const int before = donations().donateCount();
  tap("Button_donate");
  // Long enough for the game to give up on the lost answer, so that the next tap is accepted
  // again.
  step(31);
  EXPECT_EQ(donations().donateCount(), before);
  replies({});
  tap("Button_donate");
  step(0.5);
  EXPECT_EQ(donations().donateCount(), before - 1);
  EXPECT_TRUE(reads(std::to_string(before - 1) + "/20"));
}

TEST_F(AllianceScienceTest, ALateDonationCountsOnceForTheNextTechnologyToo) {
  // In the first case the answer is late; in the second the donation takes effect but its answer
  // never arrives. The player must pay the same in both.
  for (const ReplyWay& way : {ReplyWay{.seconds = 2}, ReplyWay{.isAnswerLost = true}}) {
    SCOPED_TRACE(way.isAnswerLost);
    begin();
    const double gold = playerGoods::count(gIDDef::GOLD);
    replies(way);
    for (auto [technology, price] : {std::pair{32006, "4"}, {32005, "6"}}) {
      // Both rounds tap the same place in quick succession, and the second must not be dismissed
      // as a hasty double tap.
      forgetTaps();
      openDonations(technology);
      // The second technology must already ask for 6 although the first donation is unanswered.
      // Ignoring that donation would show 4, and counting it twice would show 8.
      EXPECT_EQ(text("Text_need"), price);
      tap("Button_gold");
    }
    step(31);
    EXPECT_EQ(text("Text_need"), "8");
    EXPECT_EQ(gold - playerGoods::count(gIDDef::GOLD), 4 + 6);
  }
}

// The button for donating gold appears where the player has just tapped the list's button.
TEST_F(AllianceScienceTest, APlayerWhoTapsATechnologyTooOftenDonatesNoGold) {
  open("allianceScienceView");
  tap("Recommended");
  tap("Working Together");
  step(1);
  const Point at = beside("Helping Hands", "Button_Donate").toWorld(Point{20, 10});
  const double gold = playerGoods::count(gIDDef::GOLD);
  for (int i = 0; i < 4; ++i) {
    tapAt(at);
    step(0.3);
  }
  // Makes sure that the taps really landed where the gold button now stands; elsewhere the
  // unchanged gold would mean nothing.
  ASSERT_TRUE(node("Button_gold").worldBox().contains(at));
  step(1);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  tapAt(at);  // the player has had time to see the button
  step(1);
  EXPECT_LT(playerGoods::count(gIDDef::GOLD), gold);
}

TEST_F(AllianceScienceTest, APlayerWhoHasNoDonationsLeftCanBuyMore) {
  donations().donateCount(0);
  openDonations(32006);
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_donate");
  EXPECT_TRUE(reads("for 20 gold?"));
  tap("OK");
  step(0.5);
  EXPECT_TRUE(reads("20/20"));
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 20);
  // With all 20 donations available none is left to come back, so no countdown may show.
  EXPECT_FALSE(isShown("Text_time"));
}

TEST_F(AllianceScienceTest, APlayerWhoIsAskedTwiceBeforeTheAnswerPaysOnce) {
  donations().donateCount(0);
  openDonations(32006);
  const double gold = playerGoods::count(gIDDef::GOLD);
  replies({.seconds = 2});
  tap("Button_donate");
  tap("OK");
  tap("Button_donate");
  // The answer to the first purchase arrives while the second question is open. Agreeing to it now
  // must cost nothing, as the donations are already there.
  step(2);
  tap("OK");
  // Longer than an answer takes, so a second payment would show up in the gold by now.
  step(3);
  EXPECT_TRUE(reads("20/20"));
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 20);
}

TEST_F(AllianceScienceTest, APlayerWhoLacksFoodSeesHowMuchADonationTakes) {
  // Leaves exactly 5000 food against the 8000 that this donation takes, hence "5K/8K" below.
  playerGoods::pay(gIDDef::FOOD, playerGoods::count(gIDDef::FOOD) - 5000);
  openDonations(33002);
  tap("Button_donate");
  tap("OK");
  step(0.2);
  EXPECT_TRUE(reads("5K/8K"));
}

TEST_F(AllianceScienceTest, ADonationThatComesBackShowsAtOnce) {
  donations().donateCount(6);
  // Sets the start of the wait so that its end is 3 seconds away. The screen opens with 6, and the
  // next donation comes back while it is on show.
  donations().donateResCountCheckTime(serviceFunctions::systemTime() - ALLIACE_DANTE_POINT_TIME +
                                      3);
  openDonations(32006);
  EXPECT_TRUE(reads("6/20"));
  step(5);
  EXPECT_TRUE(reads("7/20"));
  // About 5.2 s have passed, 2.2 s of them in the next wait of 20 minutes, so some 19:57 remain.
  // The text stops before the last digit to allow for small differences.
  EXPECT_TRUE(reads("00:19:5"));
}

TEST_F(AllianceScienceTest, APlayerWhoChangedHisAllianceMustWaitBeforeDonating) {
  Member own = module<memberMgr>().getOwnMember();
  own.table.set("firstAid", 1);
  // He joins at this very moment, so the full 240 minutes still lie ahead.
  own.minfo().joinTime(serviceFunctions::systemTime());
  openDonations(32006);
  const int before = donations().donateCount();
  tap("Button_donate");
  EXPECT_TRUE(reads("240 minutes"));
  step(0.5);
  EXPECT_EQ(donations().donateCount(), before);

  // With no donations left the button would normally offer new ones for gold; the wait must come
  // first.
  donations().donateCount(0);
  openDonations(32006);
  tap("Button_donate");
  EXPECT_TRUE(reads("240 minutes"));
  EXPECT_FALSE(isShown("Button_yes")) << "new donations would be of no use to him";
}

TEST_F(AllianceScienceTest, TheListOpensWhereDonationsAreWanted) {
  open("allianceScienceView");
  EXPECT_TRUE(reads("Infantry Attack"));
  EXPECT_FALSE(reads("Shared Harvest"));
  tap("Working Together");
  EXPECT_TRUE(reads("Shared Harvest"));

  // These two hold both recommendations. Without them the list must choose its group by another
  // rule.
  for (int id : {32005, 33002}) technology(id).recommend(false);
  VornDSendMessage("MESSAGE_ALLIACNE_REMMOND_SCIENCE");
  EXPECT_TRUE(reads("Helping Hands"));  // belongs to the first group that takes donations
  EXPECT_FALSE(reads("Infantry Attack"));

  Handle<View> list = open("allianceScienceView");
  list->call("jumpToSicence", {33012});
  step(0.1);
  tap(beside("Archer Health", "Panel_touch"));
  EXPECT_TRUE(isShown("Button_donate"));
}

TEST_F(AllianceScienceTest, AGroupOpensWithTheLevelsOfAll) {
  Handle<View> list = open("allianceScienceView");
  tap("Panel_Lock");
  EXPECT_TRUE(reads("This group opens at"));
  step(5);
  list->call("jumpToSicence", {36001});
  tap(beside("Mastery of Attack", "Panel_touch"));
  EXPECT_TRUE(reads("The group isn't open yet."));
  technology(34001).lv(10);  // one level less than the group requires
  // The running research belongs to another technology, yet the level it adds on ending opens the
  // group: the levels count together.
  endResearch();
  ASSERT_TRUE(science().getScienceData(36001));
  EXPECT_FALSE(reads("The group isn't open yet."));
}

TEST_F(AllianceScienceTest, EachLevelOfFlagsPromisesOneMore) {
  technology(35002).lv(3);
  openDonations(35002);
  EXPECT_TRUE(reads("Additional flags"));
  EXPECT_EQ(text("Text_curValue"), "3");
  EXPECT_EQ(text("Text_nextValue"), "4");
}

TEST_F(AllianceScienceTest, OfficersResearchFromTheStrip) {
  open("allianceScienceView");
  tap("Working Together");
  tap(beside("Shared Harvest", "Button_studying"));
  EXPECT_TRUE(reads("one technology at a time"));
  endResearch();
  ASSERT_TRUE(isShown("Button_Expand"));
  tap("Button_Expand");
  drag(node("Button_Donate"), {0, 200});  // dragging a button scrolls the list
  EXPECT_FALSE(isShown("Text_frequency2"));
  tap(beside("Cavalry Defence", "Button_studying"));
  step(0.2);
  // Repeats the tap at the same place, where the list may show something else now that the
  // research has begun.
  tapAt(*lastTap());
  EXPECT_EQ(opened(), "") << "a quick second tap";
  EXPECT_EQ(science().queryQueue(SCIENCE_RESEARCH_QUEUE)->data()["sciid"].num(), 33003);
  EXPECT_FALSE(isShown("Button_Expand"));

  setRank(gAllianceRank::R3);
  open("allianceScienceView");
  EXPECT_FALSE(isShown("Text_Tip1"));
}

TEST_F(AllianceScienceTest, TheMarkOfAWaitStandsWhereItIsSeen) {
  endResearch();
  open("allianceScienceView");
  tap("Defence and Health");
  // The answer never comes, so the mark of the wait stays long enough to be measured.
  replies({.isLost = true});
  tap(beside("Cavalry Defence", "Button_studying"));
  step(1);
  const Ref<Node> mark = VornDGetLoading(&node("Top_Size_ScrollView_science")).node();
  ASSERT_TRUE(mark);
  // The mark's position counts from its parent, which can be scrolled; only world coordinates tell
  // where the player sees it.
  const double y = mark->parent()->toWorld(mark->position()).y;
  EXPECT_GT(y, 300);
  EXPECT_LT(y, 900);
}

TEST_F(AllianceScienceTest, TwoTechnologiesAreRecommended) {
  openDonations(32006);
  tap("Button_recommend");
  EXPECT_TRUE(reads("Two technologies are recommended already."));
  // Withdrawing this recommendation takes a confirmation and frees a place, after which 32006 is
  // accepted.
  openDonations(32005);
  tap("Button_recommend");
  tap("Confirm");
  step(0.2);
  EXPECT_FALSE(technology(32005).recommend());
  openDonations(32006);
  tap("Button_recommend");
  step(0.2);
  EXPECT_TRUE(technology(32006).recommend());
}

TEST_F(AllianceScienceTest, ATechnologyOpenedAnewFollowsALateAnswer) {
  replies({.seconds = 2});
  openDonations(32005);
  tap("Button_recommend");
  tap("Confirm");
  // Opens the technology again before the answer, so the new screen still says 2/2. Two seconds
  // later the answer must reach this screen and not just the one that asked.
  openDonations(32005);
  EXPECT_TRUE(reads("Now recommended 2/2"));
  step(2);
  EXPECT_TRUE(reads("Recommended 1/2"));
  // No message announces this change; the end of the research makes the screen read the number
  // anew.
  technology(33002).recommend(false);
  endResearch();
  EXPECT_TRUE(reads("Recommended 0/2"));
  for (int i = 0; i < 2; ++i) open("allianceScienceInfoFullLvView");
  tap("Button_15");
  EXPECT_TRUE(isShown("Button_15"));
  step(2.1);
  EXPECT_FALSE(isShown("Button_15"));
  VornDSendMessage("MESSAGE_ALLIACNE_REMMOND_SCIENCE");
  // Checked without a step in between, so even a button shown briefly while the screen redraws
  // would be caught.
  EXPECT_FALSE(isShown("Button_15")) << "not even for a moment";
}

TEST_F(AllianceScienceTest, APlayerWhoWasAwayOverAWeekendFindsTheWholeWeeksDonations) {
  constexpr double kDay = 86400, kNoon = kDay / 2;
  const double monday = *serviceFunctions::getNextWeekDayUTC(1, serviceFunctions::systemTime());
  const auto given = [](const char* period) {
    double sum = 0;
    for (const Member& member : module<realmWorld>().members(
             *module<realmWorld>().alliance(module<realmWorld>().own().minfo().aid())))
      sum += member.getProperty(period).num();
    return sum;
  };
  // Goes to the start of Saturday, two days before the coming Monday.
  clock_.step(monday - 2 * kDay - serviceFunctions::systemTime());
  step(1);
  // Five and a half days from Saturday's start lead to Thursday noon, past the beginning of a new
  // week and of several days.
  clock_.step(5 * kDay + kNoon);  // goes on to Thursday
  step(1);
  EXPECT_GT(given("sciPointDay"), 0);
  // The week so far spans three and a half days and today only half a day. Had the days of absence
  // been skipped, both sums would be about equal.
  EXPECT_GT(given("sciPointWeek"), 3 * given("sciPointDay"));
}
