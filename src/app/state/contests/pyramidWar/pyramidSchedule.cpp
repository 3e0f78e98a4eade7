/*
 * Works out when the states of a season begin and when its matches are fought, and writes such
 * times as text. Everything is stored as an offset from the season's start: states in the table
 * `kCalendar`, matches in a formula over their position in `Match`. `timesOf` and `timeOf` add the
 * start that `pyramidNewPostSeasonWarCtrl` reports, so their results follow the running season,
 * while `signUpEnd` and `offsetOf` don't need one. The text functions all get their date from
 * `serverDate`.
 */
#include "app/state/contests/pyramidWar/pyramidSchedule.h"

#include <algorithm>
#include <cstdio>

#include "app/common/language/directionMarks.h"
#include "app/common/rules/calendar.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"

namespace {

using namespace pyramidSchedule;

constexpr double kHour = 3600, kDay = 24 * kHour, kWeek = 7 * kDay;
constexpr double kSignUpEnd = gPyramidWarApplyTime + kHour;
constexpr double kFirstMatch = kSignUpEnd + 2 * kDay + 21 * kHour;

// When each state begins, in seconds from the start of the season.
struct Stage {
  int state;
  double begin;
};
// The stages must stay in order of `begin`, because each one ends where the next starts:
// CS_DRAW_LOTS, for example, lasts from 31 days after the start until 34 days and 21 hours after
// it.
constexpr Stage kCalendar[] = {
    {ePyramidWarState::WAIT_OPEN, -kWeek},
    {ePyramidWarState::APPLY_ING, 0},
    {ePyramidWarState::DRAW_LOTS, kSignUpEnd},
    {ePyramidWarState::DOUBLE_LOST, kFirstMatch - kHour},
    {ePyramidWarState::CS_DRAW_LOTS, 31 * kDay},
    {ePyramidWarState::CHAMPIONSHIP, 34 * kDay + 21 * kHour},
    {ePyramidWarState::END, 8 * kWeek},
    {ePyramidWarState::NOT_OPEN, 9 * kWeek},
};
constexpr double kClosed = 30 * kDay;  // length of the last state

// The stage of `state` in the calendar, or the first stage if the calendar has no such state.
const Stage* stageOf(int state) {
  const Stage* stage = std::ranges::find(kCalendar, state, &Stage::state);
  return stage == std::end(kCalendar) ? kCalendar : stage;
}

// Each list must be in order of time, since `nextMatch` takes the first later match it meets. An
// unknown group has no matches.
std::vector<Match> matchesOf(int teamGroup) {
  switch (teamGroup) {
    case gPyramidWarGroupTeamClassify::NONE:
      return {subMatch3_1};
    case gPyramidWarGroupTeamClassify::A_GROUP:
      return {subMatch7_1, subMatch7_2, subMatch7_3, champion7_1};
    case gPyramidWarGroupTeamClassify::B_GROUP:
      return {subMatch7_1, subMatch3_2, subMatch7_2, subMatch3_3,
              subMatch7_3, subMatch3_4, champion7_1};
    case gPyramidWarGroupTeamClassify::C_GROUP:
      return {subMatch7_2, subMatch7_3, champion7_1, champion7_2, champion7_3, champion7_4};
    case gPyramidWarGroupTeamClassify::HC_GROUP:
      return {champion7_1, champion7_2, champion7_3, champion7_4};
  }
  return {};
}

CalendarDate serverDate(double time) {
  return VornDIgnoreTimeZoneToDate(time + gZeroTimeZoneDiffTime());
}

// `_q` keeps the space after the time zone in its place in right-to-left text too.
std::string zoneText() { return _q("(" + pyramidWarltCtrl::clockZone() + ") "); }

std::string dayText(double time) {
  const CalendarDate date = serverDate(time);
  return std::to_string(date.year) + "." + std::to_string(date.month) + "." +
         std::to_string(date.day);
}

}  // namespace

double pyramidSchedule::signUpEnd() { return kSignUpEnd; }

// Matches in the areas are four and three days apart in turn; the rounds of the championship are a
// week apart.
double pyramidSchedule::offsetOf(Match match) {
  // Every two matches in the areas take a week, and an odd one comes 4 days after its predecessor.
  // `subMatch7_2` is 3, so it is 1 week + 4 days = 11 days after the first match. `champion7_1` is
  // 7 and still follows this pattern (25 days); the rounds after it add a week each, so
  // `champion7_2` comes after 32 days.
  const int inAreas = std::min<int>(match, champion7_1);
  return kFirstMatch + inAreas / 2 * kWeek + inAreas % 2 * 4 * kDay + (match - inAreas) * kWeek;
}

StateTimes pyramidSchedule::timesOf(int state) {
  const Stage* stage = stageOf(state);
  const bool isLast = stage + 1 == std::end(kCalendar);
  const double begin = module<pyramidNewPostSeasonWarCtrl>().getCurSeasonBeginTime();
  // The last state has no successor to end it, so it gets a fixed length.
  return {begin + stage->begin, begin + (isLast ? stage->begin + kClosed : stage[1].begin)};
}

int pyramidSchedule::stateAfter(int state) {
  const Stage* stage = stageOf(state);
  // After the last state the calendar starts again with WAIT_OPEN.
  return stage + 1 == std::end(kCalendar) ? kCalendar[0].state : stage[1].state;
}

double pyramidSchedule::timeOf(Match match) {
  return module<pyramidNewPostSeasonWarCtrl>().getCurSeasonBeginTime() + offsetOf(match);
}

std::vector<double> pyramidSchedule::matchTimes(int teamGroup) {
  std::vector<double> times;
  for (Match match : matchesOf(teamGroup)) times.push_back(timeOf(match));
  return times;
}

// A match that begins exactly at `time` no longer counts as the next one.
std::optional<double> pyramidSchedule::nextMatch(int teamGroup, double time) {
  for (double match : matchTimes(teamGroup))
    if (match > time) return match;
  return {};
}

std::string pyramidSchedule::dateText(double time) { return zoneText() + dayText(time); }

std::string pyramidSchedule::periodText(double begin, double end) {
  return dateText(begin) + " - " + dayText(end);
}

std::string pyramidSchedule::dateTimeText(double time) {
  const CalendarDate date = serverDate(time);
  char text[64];
  // `%02d` sets only a minimum width: month 3 becomes "03", but the year keeps its four digits.
  std::snprintf(text, sizeof text, "%02d.%02d.%02d %02d:%02d:%02d", date.year, date.month, date.day,
                date.hour, date.min, date.sec);
  return zoneText() + text;
}

std::string pyramidSchedule::dashedDateText(double time) {
  const CalendarDate date = serverDate(time);
  char text[32];
  std::snprintf(text, sizeof text, "%04d-%02d-%02d", date.year, date.month, date.day);
  return _pq(text);
}

std::string pyramidSchedule::dashedDateTimeText(double time) {
  const CalendarDate date = serverDate(time);
  char text[64];
  std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d", date.year, date.month, date.day,
                date.hour, date.min, date.sec);
  return _pq(std::string(text));
}
