#include <algorithm>

#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/state/base/configTable.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/schedule/activityTimeRead.h"
#include "app/state/schedule/weeklyCalendarCtrl.h"
#include "clientTest.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

using WeeklyCalendarViewTest = ClientTest;
using namespace gActivityTimeActivityID;

TEST_F(WeeklyCalendarViewTest, AnActivityLeadsThroughItsPopUpToTheCentre) {
  open("eventUIShowView");
  tap("Top_Button_calendar");
  step(0.5);
  EXPECT_TRUE(reads("Rose Garden"));
  tap("Great Events");
  EXPECT_FALSE(reads("Rose Garden"));
  EXPECT_TRUE(beside("Conquest War", "Sprite_newFlag").isVisible());
  tap(beside("Conquest War", "Button_touch"));
  step(0.5);
  EXPECT_TRUE(reads("Your kingdom goes to war"));
  tap("Button_close");
  step(0.5);
  EXPECT_FALSE(beside("Conquest War", "Sprite_newFlag").isVisible());

  tap(beside("Conquest War", "Button_touch"));
  step(0.5);
  forget();
  tap("Go");
  step(0.5);
  EXPECT_EQ(opened("kingdomBattleReadyView").size(), 1u);
  EXPECT_FALSE(reads("Calendar"));
}

TEST_F(WeeklyCalendarViewTest, EveryWayEndsWhereTheActivityTakesPlace) {
  for (auto [id, screen] : {std::pair{ARENA_ACTIVITY, "arenaView"},
                            {BUMPER_TREVIFOUNTAIN, "treasureHuntView"},
                            {SALESROOM_ACTIVITY, "tradeBoardView"},
                            {STUFF_WORKSHOP_ACTIVITY, "materialFactoryView"},
                            {ROSE_GARDEN, "allianceBuildView"},
                            {SKYDROPGIFT, "chatView"}}) {
    open("activityDetailView", {Table{{"id", id}}});
    forget();
    tap("Button_go");
    step(0.5);
    EXPECT_EQ(opened(screen).size(), 1u) << screen;
    if (id == SKYDROPGIFT) EXPECT_TRUE(reads("Harbour Lights")) << "allies give the packets";
    if (id == ROSE_GARDEN) EXPECT_TRUE(reads("Rose Arbour")) << "among the alliance's buildings";
    VornDRemoveAllPanelFromManager();
  }
}

TEST_F(WeeklyCalendarViewTest, WhatIsDescribedTakesPlace) {
  static const ConfigTable calendar("weeklyCalendar");
  for (const Table::Entry& e : calendar.rows())
    EXPECT_TRUE(module<activityShowCtrl>().getTimeInfoByID(e.key)) << e.key.text();
}

// A column that ended exactly at the list's edge would look like the last one.
TEST_F(WeeklyCalendarViewTest, EventsThatDontFitShowAnEdge) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    open("weeklyCalendarView");
    const auto& list = static_cast<const ScrollView&>(node("ScrollView_week"));
    const double from = list.offset().x, to = from + list.width();
    ASSERT_GT(list.innerSize().width, list.width());
    double shown = 0;  // the largest visible share of a column that is cut off
    for (const Ref<Node>& column : list.inner().children()) {
      if (!column->child("Button_touch")) continue;
      const double part =
          (std::min(to, column->x() + column->width()) - std::max(from, column->x())) /
          column->width();
      if (part < 1) shown = std::max(shown, part);
    }
    EXPECT_GT(shown, 0.3) << language;
    EXPECT_LT(shown, 0.8) << language;
  }
}

TEST_F(WeeklyCalendarViewTest, EachDayHasItsDateAlsoShortlyAfterMidnight) {
  // It is 01:13 on Wednesday, November 15, on the first edition's server.
  open("weeklyCalendarView");
  for (auto [day, date] : {std::pair{"Monday", "13"}, {"Wednesday", "15"}, {"Sunday", "19"}})
    EXPECT_NE(static_cast<Text&>(beside(day, "Text_curDate")).text().find(date), std::string::npos)
        << day;
}

TEST_F(WeeklyCalendarViewTest, TheWayIsOpenOnlyWhileTheActivityIs) {
  auto hasGo = [&](int id) {
    return open("activityDetailView", {Table{{"id", id}}})->node().at("Button_go").isVisible();
  };
  EXPECT_TRUE(hasGo(ROSE_GARDEN));
  module<activityShowCtrl>().setState(ROSE_GARDEN, gActivityState::PREPARE);
  EXPECT_FALSE(hasGo(ROSE_GARDEN));
  module<activityShowCtrl>().setState(TREASURE_MASTER, gActivityState::OPEN);
  EXPECT_FALSE(hasGo(TREASURE_MASTER)) << "it has no screen";
  EXPECT_TRUE(hasGo(KINGDOM_BATTLE));
  module<conquestWarCtrl>().setState(gConquestWarState::LOCK);
  EXPECT_FALSE(hasGo(KINGDOM_BATTLE));
}

TEST_F(WeeklyCalendarViewTest, AnActivityStandsOnTheDaysOnWhichItRuns) {
  // The activity opens now, for the seven days that the configuration gives it.
  module<activityShowCtrl>().setState(ROSE_GARDEN, gActivityState::OPEN);
  Table week = module<weeklyCalendarCtrl>().getDailyActivities();
  std::string days;
  for (int day = 1; day <= 7; ++day)
    for (const Value& entry : week[std::to_string(day)].table().values())
      if (entry["id"] == ROSE_GARDEN) days += std::to_string(day);
  EXPECT_EQ(days, "34567") << "the test's clock begins on a Wednesday";
}

// The week may also contain the last days of the activity's previous run, but the screen must name
// the day on which the next run begins. The test's clock begins on a Wednesday.
TEST_F(WeeklyCalendarViewTest, AnActivityTellsWhenItComesNext) {
  const struct {
    int id, state;
    const char *page, *name, *begins;
  } cases[] = {{ALLIANCE_COMPETITION, gActivityState::PREPARE, "Great Events",
                "Alliance Competition", "11.17 Friday"},
               {BUMPER_TREVIFOUNTAIN, gActivityState::CLOSE, "Every Day", "Fountain Festival",
                "11.20 Monday"}};
  for (const auto& c : cases) {
    module<activityShowCtrl>().setState(c.id, c.state);
    open("weeklyCalendarView");
    tap(c.page);
    tap(beside(c.name, "Button_touch"));
    step(0.5);
    EXPECT_TRUE(reads(c.begins)) << text("Text_time");
  }
}

// The list of events shows the mobilization from a day before its tasks, with a countdown, until a
// day after them, with the result.
TEST_F(WeeklyCalendarViewTest, TheMobilizationLastsAsLongAsItsTasks) {
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  std::string days;
  const auto read = [&] {
    days.clear();
    double begin = 0;
    const Table week = module<weeklyCalendarCtrl>().getBigActivities();
    for (int day = 1; day <= 7; ++day)
      for (const Value& entry : week[std::to_string(day)].table().values()) {
        if (entry["id"] != ALLIANCE_MOBILIZATION_ACTIVITY) continue;
        days += std::to_string(day);
        begin = entry["beginTime"].num();
      }
    return begin;
  };
  read();
  const double end = mobilization.getActivityStatus().calculatetime()->getFinishTime();
  EXPECT_EQ(days.back() - '0', serviceFunctions::getWeekDay(end - 1)) << days;

  mobilization.setState(gMobilizationActivityStatus::ACTIVITY_PREPAREING);
  EXPECT_NEAR(read(), mobilization.getActivityStatus().preparetime()->getFinishTime(), 1);
  EXPECT_EQ(days, "4567") << "the test's clock begins on a Wednesday";
}

// The calendar predicts events from the configured times, so the contests must keep to them.
TEST_F(WeeklyCalendarViewTest, ContestsChangeWhenTheCalendarSaysSo) {
  step(1.1);
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  for (int id : {ALLIANCE_COMPETITION, ALLIANCE_MOBILIZATION_ACTIVITY, FAMOUS_CITY, KINGDOM_BATTLE,
                 gACtivityCenterUIEnum::PYRAMID_BATTLE})
    for (int i = 0; i < 3; ++i) {
      const int before = schedule.getStateByID(id);
      const double end = schedule.getTimeInfoByID(id)->getFinishTime();
      clock_.step(end - serviceFunctions::systemTime());
      step(1.1);
      const int state = schedule.getStateByID(id);
      const bool hasNoPause = id == gACtivityCenterUIEnum::PYRAMID_BATTLE;
      EXPECT_EQ(state == before, hasNoPause) << id;
      EXPECT_NEAR(schedule.getTimeInfoByID(id)->getFinishTime() - end,
                  activityTimeRead::getDuration(id, state), 60)
          << id << " in state " << state;
    }
}
