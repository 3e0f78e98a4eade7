/*
 * The calendar of the post-season is checked from three sides: which match a group plays next
 * after a given moment, at which hour and weekday matches begin, and how dates read in the
 * server's time zone. Restarting the game with another edition changes that zone, and the calendar
 * has to follow it.
 */
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "clientTest.h"

using namespace pyramidSchedule;
using namespace gPyramidWarGroupTeamClassify;

class PyramidScheduleTest : public ClientTest {};

TEST_F(PyramidScheduleTest, EachGroupHasItsMatches) {
  const double begin = module<pyramidNewPostSeasonWarCtrl>().getCurSeasonBeginTime();
  struct Case {
    int group;
    double after, next;  // seconds after the season begins; -1: no match
  };
  // The search is strict: asked at the very moment of a match, it returns the following one. For
  // B_GROUP 2412000 therefore gives 2671200, three days later, and for NONE 856800 gives nothing.
  for (const Case& c : {Case{NONE, 0, 856800},
                        {NONE, 856800, -1},
                        {A_GROUP, 1202401, 1807200},
                        {A_GROUP, 3016800, -1},
                        {B_GROUP, 1202401, 1461600},
                        {B_GROUP, 2066400, 2412000},
                        {B_GROUP, 2412000, 2671200},
                        {C_GROUP, 3016800, 3621600},
                        {HC_GROUP, 0, 3016800},
                        {HC_GROUP, 4226400, 4831200},
                        {HC_GROUP, 60 * 86400, -1},
                        {5, 0, -1}}) {
    const auto next = nextMatch(c.group, begin + c.after);
    EXPECT_EQ(next ? *next - begin : -1, c.next) << c.group << " after " << c.after;
  }
}

// The season begins at the start of a week in the server's calendar, so that matches begin at the
// times of their slots.
TEST_F(PyramidScheduleTest, MatchesBeginAtTheirHour) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    EXPECT_TRUE(dateTimeText(timeOf(subMatch3_1)).ends_with("22:00:00")) << edition;
    EXPECT_EQ(serviceFunctions::getWeekDay(timeOf(subMatch7_1)), 7) << edition;
  }
}

TEST_F(PyramidScheduleTest, DatesAreThoseOfTheServer) {
  // 856800 seconds are 9 days and 22 hours, so it is 22:00 on January 10 in UTC+0 and 01:00 on
  // January 11 in UTC+3.
  EXPECT_EQ(dateText(856800), "(UTC+3) 1970.1.11");
  EXPECT_EQ(dateTimeText(856800), "(UTC+3) 1970.01.11 01:00:00");
  begin({.edition = "zym"});
  EXPECT_EQ(dateText(856800), "(UTC+0) 1970.1.10");
}
