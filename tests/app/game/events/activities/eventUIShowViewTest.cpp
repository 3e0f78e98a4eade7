/*
 * Checks which events the event centre lists, in what order and with what time, and which screen
 * each one opens. Most tests set an event's state through put, send a click through clientEventMgr
 * or the centre, and compare the names that opened() has recorded since the last forget. The later
 * ones leave the states to the schedule and move the clock instead, followed by a step of about a
 * second in which the schedule catches up.
 */
#include <map>

#include "app/common/panels/panelFactory.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/activities/clientEventMgr.h"
#include "app/facade/activities/eventLists.h"
#include "app/state/activities/loginRewardCtrl.h"
#include "app/state/base/records.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/schedule/activityCenterUICtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "clientTest.h"
#include "pyramidBattle.h"

using EventUIShowViewTest = ClientTest;
using namespace gACtivityCenterUIEnum;

namespace {

// Sets the state directly, without waiting for the event's own time to come.
void put(int id, int state) { module<activityShowCtrl>().setState(id, state); }

}  // namespace

TEST_F(EventUIShowViewTest, ATapLeadsToWhatRuns) {
  for (auto [entry, screen] :
       {std::pair{"Conquest War", "kingdomBattleReadyView"},
        {"Alliance Competition",
         "allianceCompetitionActivityMainView allianceCompetitionWelcomeView"},
        {"Daily Reward", "dailyLoginView"},
        {"Alliance Mobilization", "allianceTaskView"}}) {
    open("eventUIShowView");
    // The list starts empty for each entry, so the comparison fails if a tap opens anything
    // besides the expected screen.
    forget();
    tap(entry);
    EXPECT_EQ(opened(), screen);
  }
  // The tap on Conquest War in the loop counts as having seen it, so its mark is gone.
  EXPECT_FALSE(module<activityCenterUICtrl>().isHaveNewFlag(KINGDOM_BATTLE));
}

TEST_F(EventUIShowViewTest, TheQuestsOfAMobilizationOpenUntilItCloses) {
  using namespace gMobilizationActivityStatus;
  // Preparing, open and calculating all lead to the quests. Closed comes last because the text
  // checked after the loop belongs to it.
  for (auto [status, screen] : {std::pair{ACTIVITY_PREPAREING, "allianceTaskMainView"},
                                {ACTIVITY_OPEN, "allianceTaskMainView"},
                                {ACTIVITY_CALCULATE, "allianceTaskMainView"},
                                {ACTIVITY_CLOSE, ""}}) {
    module<playerMobilizationCtrl>().setState(status);
    forget();
    open("eventUIShowView", {MOBILIZATION_QUESTS});
    step(0.5);
    EXPECT_EQ(opened(), screen) << status;
  }
  EXPECT_TRUE(reads("This event isn't open."));
}

TEST_F(EventUIShowViewTest, AContestIsNewEachTimeItOpens) {
  for (int id : {KINGDOM_BATTLE, ALLIANCE_COMPETITION}) {
    const auto isNew = [id] { return module<activityCenterUICtrl>().isHaveNewFlag(id); };
    // Both contests are new at the start and a click takes the mark away. Going to PREPARE must
    // not bring it back, while going to OPEN must, until the next click.
    EXPECT_TRUE(isNew()) << id;
    clientEventMgr::singleClickEvent(id, "test");
    put(id, gActivityState::PREPARE);
    EXPECT_FALSE(isNew()) << id;
    put(id, gActivityState::OPEN);
    EXPECT_TRUE(isNew()) << id;
    clientEventMgr::singleClickEvent(id, "test");
    EXPECT_FALSE(isNew()) << id;
  }
  EXPECT_FALSE(module<activityCenterUICtrl>().isHaveNewFlag(DAILY_LOGIN)) << "it opens every day";
}

// When the player comes back, the contest first plays the rounds that are left. They must not mark
// the contest as new.
TEST_F(EventUIShowViewTest, AContestThatEndedWhileThePlayerWasAwayIsNotNew) {
  // The click removes the mark first, so a mark found at the end can only come from the rounds
  // played later.
  clientEventMgr::singleClickEvent(ALLIANCE_COMPETITION, "test");
  step(1.1);
  // The time jumps by four days at once, as it does for a player who was away, and the following
  // step lets the schedule make up for it. The state is asserted next to show that the contest
  // really is between two rounds.
  clock_.setTime(clock_.time() + 4 * 24 * 3600);
  step(1.1);
  ASSERT_EQ(module<activityShowCtrl>().getStateByID(ALLIANCE_COMPETITION), gActivityState::PREPARE);
  EXPECT_FALSE(module<activityCenterUICtrl>().isHaveNewFlag(ALLIANCE_COMPETITION));
}

TEST_F(EventUIShowViewTest, EveryEventLeadsToItsScreen) {
  // Each id is paired with the exact text opened() gives. Arguments stand in brackets after the
  // panel's name, and a call made on the panel follows a dot, which tells apart events that share
  // a panel, such as the two styles of eventBackGoldView.
  for (auto [id, screen] : {
           std::pair{STRONGEST_LORD, "eventTimeLimitFrm"},
           {ROME_ACTIVITY, "romanSoulReady"},
           {HERO_TRIAL, "heroTrialView"},
           {KINGDOM_BATTLE, "kingdomBattleReadyView"},
           {9000000, "commonEventView(9000000)"},
           {9000999, "commonEventView(9000999)"},
           {EXCHANGE_MALL, "eventExchangeStoreView"},
           {GROUP_BUY, "groupBuyView"},
           {PICK_LIGHT, "starLampView"},
           {RED_PACKAGE_ACTIVITY, "eventRedPackage"},
           {IOS_RANK, "deviceRankView"},
           {ABC_CLUB, "letterClubView"},
           {GROWUPFUND, "eventGrowupFund"},
           {NOVICE_GIFT_ACTIVITY, "eventNoviceGift.setClickType(1)"},
           {BACK_GOLD_ACTIVITY_COST, "eventBackGoldView.setStyle(1)"},
           {BACK_GOLD_ACTIVITY_RECEIVE, "eventBackGoldView.setStyle(2)"},
           {FLOWER_ACTIVITY_RANK, "eventFlowerView"},
           {NEW_KING_RISES_ACTIVITY, "newKingRiseView"},
           {NEW_KING_RISES_ACTIVITY_NORMAL, "newKingRiseView"},
           {SNATCH_ACTIVITY, "winsTreasureView"},
           {CLICK_PRAISE, "clickPraiseView"},
           {MADELEINE_LOTTERY_ACTIVITY, "madelinPriceView"},
           {SIEGE_COMBAT, "eliminateGameReadyView"},
           {TREASUREBOWL_ACTIVITY, "eventTreasureBowl"},
           {RECHARGE_ALLIANCE_ACTIVITY, "eventRechargeAlliance"},
           {CASTLE_UPGRADE_ACTIVITY, "eventDevelopCastle"},
           {LUCKYDAY_ACTIVITY, "luckyDayEventView"},
           {KING_GROUP_BUY_ACTIVITY, "kingdomGroupBuyView"},
           {ALLIANCE_MOBILIZATION_ACTIVITY, "allianceTaskView"},
           {SIGN_REWARD_ACTIVITY, "signRewardMainView"},
           {PERSON_LIMITED_TIME_ACTIVITY, "eventPersonTimeLimitView"},
           {DEVELOP_ARMAMENT_ACTIVITY, "eventDevelopArmyView"},
           {CRAZY_GET_POINT_ACTIVITY, "crazyIntegralMainView"},
           {CONTINUE_RECHARGE, "rechargeSeriesView"},
           {CUMU_ACTIVITY, "totalActivityView"},
           {MONSTERPALACE_ACTIVITY, "evilPalaceReadyView"},
           {KING_RETURN_ACTIVITY, "eventKingReturn"},
           {GORGEOUS_CASTLE_ACTIVITY, "castleChangeView"},
           {SURPRISED_DROP, "eventSurpriseHarvest"},
           {START_WORK_REAWARD, "eventStartWorkBonus"},
           {DRAW_CARD_ACTIVITY, "drawCardView"},
           {DAILY_GOALS_KILL_NPC, "eventDailyTarget.setActivityID(9001018)"},
           {DAILY_GOALS_TRAIN_ARMY, "eventDailyTarget.setActivityID(9001019)"},
           {DAILY_GOALS_COLL_RES, "eventDailyTarget.setActivityID(9001017)"},
       }) {
    // Ids up to 9000999 keep the state they have in a new game; only the higher ones are opened by
    // hand.
    if (id > 9000999) put(id, gActivityState::OPEN);
    forget();
    clientEventMgr::Click click = clientEventMgr::singleClickEvent(id, "test");
    EXPECT_EQ(opened(), screen);
    // A click that works is triggered and not limited. The screen alone wouldn't show this, as an
    // event can also be triggered and open nothing.
    EXPECT_TRUE(click.trigger && !click.limit) << screen;
  }
  EXPECT_FALSE(clientEventMgr::singleClickEvent(ARENA_ACTIVITY, "test").trigger);
}

TEST_F(EventUIShowViewTest, WhatIsntOpenTellsWhy) {
  // An event in preparation still accepts the click, but answers with a text in place of a panel.
  // The words event is the other case: it is limited although its state is open.
  put(EXCHANGE_MALL, gActivityState::PREPARE);
  clientEventMgr::Click click = clientEventMgr::singleClickEvent(EXCHANGE_MALL, "test");
  EXPECT_EQ(opened(), "");
  EXPECT_TRUE(click.trigger && !click.limit);
  EXPECT_TRUE(reads("Begins soon."));
  put(COLLECT_WORDS_ACTIVITY, gActivityState::OPEN);
  EXPECT_TRUE(clientEventMgr::singleClickEvent(COLLECT_WORDS_ACTIVITY, "test").limit);
  EXPECT_EQ(opened(), "");
}

TEST_F(EventUIShowViewTest, ThePhaseDecidesWhereItLeads) {
  // Returns only what this one click opened, or an empty string if it led nowhere.
  auto led = [&](int id) {
    forget();
    clientEventMgr::singleClickEvent(id, "test");
    return opened();
  };
  put(LEGEND_LORD, gActivityState::CLOSE);
  EXPECT_EQ(led(LEGEND_LORD), "");
  put(LEGEND_LORD, gActivityState::PREPARE);
  EXPECT_EQ(led(LEGEND_LORD), "legendaryKingActivity");
  put(ALLIANCE_MOBILIZATION_ACTIVITY, gActivityState::OPEN);
  // The status is changed through the table of the returned object, which the controller has to
  // share for the click to notice. The event itself stays open; the phase inside it is what now
  // leads to the result and not to allianceTaskView.
  MobilizationStatus status = module<playerMobilizationCtrl>().getActivityStatus();
  status.table.set("status", gMobilizationActivityStatus::ACTIVITY_CALCULATE);
  EXPECT_EQ(led(ALLIANCE_MOBILIZATION_ACTIVITY), "allianceTaskResult");
}

TEST_F(EventUIShowViewTest, StatesDecideWhatIsListed) {
  clientEventMgr& events = module<clientEventMgr>();
  // An event without a descriptor isn't listed, which the table below calls hidden. For the others
  // the key of the time's label is compared, not the translated text.
  auto time = [&](int id) {
    const EventDescriptor* event = events.getEventStateInfo(Value(id));
    return event ? event->eventLeftTime.timerLast : "hidden";
  };
  struct Case {
    int id;
    const char *closed, *prepares, *open;
  };
  // The same state is shown differently from event to event. When closed, the first is hidden, the
  // kingdom battle has a label of its own, and ROME_ACTIVITY uses the label that others have in
  // preparation. LEGEND_LORD is listed in preparation only.
  for (const Case& c : {Case{EXCHANGE_MALL, "hidden", "common_text_606", "common_text_607"},
                        {CONTINUE_RECHARGE, "hidden", "hidden", "common_text_607"},
                        {KINGDOM_BATTLE, "common_text_699", "common_text_606", "common_text_607"},
                        {ROME_ACTIVITY, "common_text_606", "common_text_606", "common_text_607"},
                        {LEGEND_LORD, "hidden", "common_text_606", "hidden"}}) {
    put(c.id, gActivityState::CLOSE);
    EXPECT_EQ(time(c.id), c.closed) << c.id;
    put(c.id, gActivityState::PREPARE);
    EXPECT_EQ(time(c.id), c.prepares) << c.id;
    put(c.id, gActivityState::OPEN);
    EXPECT_EQ(time(c.id), c.open) << c.id;
  }
}

TEST_F(EventUIShowViewTest, NewThenOpenThenComingThenClosed) {
  put(EXCHANGE_MALL, gActivityState::PREPARE);
  put(PYRAMID_BATTLE, gActivityState::CLOSE);
  put(ALLIANCE_COMPETITION, gActivityState::PREPARE);
  // The competition is only in preparation, but its mark as new puts it ahead of the events that
  // are open. The kingdom battle needs no such line because it is new from the start.
  records("newEvents").setById(ALLIANCE_COMPETITION, true);
  std::vector<int> order = eventListModule::getList();
  // An id that isn't in the list gets the list's size as its place. The last check would then be
  // off by one, so it also proves that the pyramid battle is listed.
  auto place = [&](int id) { return std::find(order.begin(), order.end(), id) - order.begin(); };
  EXPECT_EQ(place(KINGDOM_BATTLE), 0);
  EXPECT_EQ(place(ALLIANCE_COMPETITION), 1);
  EXPECT_LT(place(DAILY_LOGIN), place(EXCHANGE_MALL));
  EXPECT_EQ(place(PYRAMID_BATTLE) + 1, long(order.size()));
}

TEST_F(EventUIShowViewTest, OthersLeadThroughTheCentre) {
  Handle<basePanel> centre = openPanel("eventUIShowView", {DAILY_LOGIN});
  // The centre is already opened for this event and is then told to jump to it once more. The
  // screen must still open a single time.
  centre->call("jumpToActivity", {DAILY_LOGIN});
  step(0.1);
  EXPECT_EQ(opened("dailyLoginView").size(), 1u);
}

// On a battlefield, the market in the city doesn't open the auction either.
TEST_F(EventUIShowViewTest, NobodyBidsFromABattlefield) {
  // The battle has to be entered first, since the refusal depends on where the player is.
  enterPyramidBattle();
  openPanel("eventUIShowView", {SALESROOM_ACTIVITY});
  step(0.1);
  EXPECT_TRUE(opened("tradeBoardView").empty());
  EXPECT_TRUE(reads("Not possible on a war map."));
}

TEST_F(EventUIShowViewTest, ThePyramidIsThereForItsPlayoffs) {
  step(1.1);
  const auto season = module<activityShowCtrl>().getTimeInfoByID(PYRAMID_BATTLE);
  // The remaining time plus a day leads past the end of the season, to a time when the next one is
  // what the entries count down to.
  clock_.step(season->getRemainTime() + 86400);  // the last round was yesterday
  step(1.1);
  open("eventUIShowView");
  for (const char* entry : {"Pyramid War", "Fields of War"})
    EXPECT_EQ(text(beside(entry, "Text_time")).substr(0, 12), "Ends in 117d")
        << entry << " with the next season";
}

TEST_F(EventUIShowViewTest, TheDaysSignInEndsWhenTheNextBegins) {
  const auto isClaimed = [] {
    return module<loginRewardCtrl>().getLoginRewardData()["isReceive"] == EnumReceive::hadReceive;
  };
  for (const char* edition : {"kest", "zym"}) {  // the editions' days begin at different times
    begin({.edition = edition});
    module<loginRewardCtrl>().receiveReward();
    auto day = module<activityShowCtrl>().getTimeInfoByID(DAILY_LOGIN);
    // This stops 5 seconds before the day ends, when the reward still counts as received. The 6
    // seconds after it lead 1 second into the next day, where it can be claimed again.
    clock_.step(day->getRemainTime() - 5);
    EXPECT_TRUE(isClaimed()) << edition;
    clock_.step(6);
    EXPECT_FALSE(isClaimed()) << edition;

    // The end is moved 3 hours too late on the schedule's own object. Within a step the schedule
    // has to put it right: about 2 seconds of the new day have passed by then, so nearly 86400
    // remain.
    day->finishTime(day->getFinishTime() + 3 * 3600);  // as in a saved game of the other edition
    step(1.1);
    EXPECT_NEAR(day->getRemainTime(), 86400, 5) << edition;
  }
}

TEST_F(EventUIShowViewTest, WhatIsToldOfAnEventsEndHolds) {
  constexpr double kDay = 86400;
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    step(1.1);
    const activityShowCtrl& schedule = module<activityShowCtrl>();
    std::map<std::string, double> ends;
    // Only events with more than 3 days left are kept. The loop below covers 48 hours and about a
    // minute, so none of them ends on the way and a changed end can't be explained by a new round.
    for (const Value& id : schedule.getActivityIDAry().values())
      if (const auto time = schedule.getTimeInfoByID(id); time->getRemainTime() > 3 * kDay)
        ends[id.text()] = time->getFinishTime();
    // Without this the test would pass with nothing to compare.
    EXPECT_GT(ends.size(), 5u);
    // Going hour by hour makes the schedule work through every change in the two days, including
    // the start of each day, where an end might be calculated anew.
    for (int hour = 0; hour < 48; ++hour) {
      clock_.step(3600);
      step(1.1);
    }
    // The ends may differ by a second at most from what the player was told two days earlier.
    for (const auto& [id, end] : ends)
      EXPECT_NEAR(schedule.getTimeInfoByID(Value(id))->getFinishTime(), end, 1)
          << edition << " " << id;
  }
}
