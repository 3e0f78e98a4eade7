/*
 * Turns the configured match slots into server times and display texts, and looks up season
 * points, group names and talents. A slot holds only a weekday and a clock time; adding its second
 * of the week to the start of a week gives a real moment, and `lastStart`, `slotAt` and the texts
 * for the post-season rest on that. Weeks begin on Monday by the server's clock. Nothing is stored
 * between calls, and callers get copies of the configured rows.
 */
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/configTable.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"

namespace {

using Moment = PyramidMatchTime::Moment;

const ConfigTable matchTimes("pyramidMatchTime");
const ConfigTable talents("pyramidTalent");
const ConfigTable seasonPoints("hegemonyPoint");

// Types of slots: 1 is for the regular season, 2 for the post-season, and 3 for both.
constexpr int kRegular = 1, kShared = 3;

constexpr double kDay = 86400, kWeek = 7 * kDay;

PyramidMatchTime matchTime(int slot) { return matchTimes.row(slot); }

// When the server's week that contains `time` began.
double weekOf(double time) {
  // Day 0 of Unix time was a Thursday, so the first Monday is day 4. With no zone difference, time
  // 1000000 lies 654400 seconds after that Monday; the remainder by a week is 49600, so the week
  // began at 950400, which is day 11, a Monday.
  constexpr double kFirstMonday = 4 * kDay;
  return time - std::fmod(time + gZeroTimeZoneDiffTime() - kFirstMonday, kWeek);
}

// Seconds since Monday 00:00. Wednesday 12:30:00 gives 2 * 86400 + 45000 = 217800.
double secondOfWeek(const Moment& moment) {
  return (moment.week() - 1) * kDay + moment.hour() * 3600 + moment.min() * 60 + moment.sec();
}

// "12:00", or "12:00:00".
std::string clockText(const Moment& moment, bool hasSeconds) {
  auto digits = [](int n) { return (n < 10 ? "0" : "") + std::to_string(n); };
  std::string text = digits(moment.hour()) + ":" + digits(moment.min());
  return hasSeconds ? text + ":" + digits(moment.sec()) : text;
}

std::string rangeText(int slot, bool hasSeconds) {
  if (!matchTimes.has(slot)) return {};
  const PyramidMatchTime time = matchTime(slot);
  return clockText(time.starttime(), hasSeconds) + "-" + clockText(time.endtime(), hasSeconds);
}

}  // namespace

std::string pyramidWarltCtrl::getDayName(int week) {
  // Monday, 1, uses the text numbered 76, and Sunday, 7, the one numbered 82.
  return i18n("new_battlefield_des_" + std::to_string(75 + week));
}

List<PyramidMatchTime> pyramidWarltCtrl::getMatchtimeList() {
  List<PyramidMatchTime> list;
  // A deep copy, because each row holds nested start and end times that a caller could otherwise
  // change in the configuration.
  for (const Table::Entry& row : matchTimes.rows()) list.push(row.value.table().deepCopy());
  return list;
}

bool pyramidWarltCtrl::hasSlot(int number) { return matchTimes.has(number); }
bool pyramidWarltCtrl::isPostSeasonFieldType(int type) { return type != kRegular; }

int pyramidWarltCtrl::getPyramidPostSeasonBattleField() {
  // The first shared slot in the table's order, or 0 if there is none.
  for (const PyramidMatchTime& time : getMatchtimeList())
    if (time.type() == kShared) return time.number();
  return 0;
}

int pyramidWarltCtrl::slotAt(double begin) {
  // Looking from one second after `begin` also finds a start that lies slightly later, so rounding
  // on either side does no harm. A slot that began an hour earlier differs by 3600 and is passed
  // over. If no slot fits, the shared one is the answer.
  for (const PyramidMatchTime& time : getMatchtimeList())
    if (begin - lastStart(time.number(), begin + 1) < 1) return time.number();
  return getPyramidPostSeasonBattleField();
}

std::string pyramidWarltCtrl::clockZone() {
  return "UTC+" + std::to_string(gCurrentServerTimeZone());
}

std::string pyramidWarltCtrl::getMatchtimeDay(int slot) {
  return matchTimes.has(slot) ? getDayName(matchTime(slot).starttime().week()) : "";
}
std::string pyramidWarltCtrl::getMatchtimeRangeHM(int slot) { return rangeText(slot, false); }
std::string pyramidWarltCtrl::getMatchtimeRangeHMS(int slot) { return rangeText(slot, true); }

std::string pyramidWarltCtrl::getMatchtimeDescForSignUp(int slot, bool isSignUpRow) {
  if (!matchTimes.has(slot)) return {};
  // A sign-up row shows just the start, such as "12:00"; elsewhere the whole range is shown.
  const std::string time =
      isSignUpRow ? clockText(matchTime(slot).starttime(), false) : getMatchtimeRangeHM(slot);
  return i18n("pyramid_slot",
              {{"day", getMatchtimeDay(slot)}, {"time", time}, {"zone", clockZone()}});
}

std::string pyramidWarltCtrl::getPostSeasonBattleDayInManagerUi() {
  const int group = module<pyramidNewPostSeasonWarCtrl>().getMyAllianceLotGroupId();
  const std::vector<double> matches = pyramidSchedule::matchTimes(group);
  std::string days, hours;
  for (const PyramidMatchTime& time : getMatchtimeList()) {
    const auto isInSlot = [&time](double match) { return slotAt(match) == time.number(); };
    if (std::ranges::none_of(matches, isInSlot)) continue;
    const std::string day = getMatchtimeDay(time.number());
    // Each further day is put in front of the days found so far, so slots that come later in the
    // table are named first.
    days = days.empty() ? day : i18n("pyramid_two_days", {{"first", day}, {"second", days}});
    // The text has room for one range, so the last slot with a match supplies it.
    hours = getMatchtimeRangeHM(time.number());
  }
  return i18n("pyramid_post_season_days", {{"days", days}, {"time", hours}, {"zone", clockZone()}});
}

double pyramidWarltCtrl::calculateNextBattleTime(int fromSlot, int toSlot) {
  if (!matchTimes.has(fromSlot) || !matchTimes.has(toSlot)) return 0;
  const double way =
      secondOfWeek(matchTime(toSlot).starttime()) - secondOfWeek(matchTime(fromSlot).starttime());
  // A negative way means that the target's start is earlier in the week, so it is reached next
  // week. From Saturday 20:00 to Wednesday 12:00 it is 216000 - 504000 + 604800 = 316800 seconds.
  // The same slot gives 0, not a whole week.
  return way < 0 ? way + kWeek : way;
}

// The first start of a week at or after `time`, for whole seconds: a time exactly on the start
// returns itself, and one second later returns the next week's start.
double pyramidWarltCtrl::weekFrom(double time) { return weekOf(time + kWeek - 1); }

double pyramidWarltCtrl::lastStart(int slot, double time) {
  if (!matchTimes.has(slot)) return time;
  const double start = weekOf(time) + secondOfWeek(matchTime(slot).starttime());
  // This week's start may still be ahead, and then the last one was a week earlier. A start equal
  // to `time` counts as begun.
  return start > time ? start - kWeek : start;
}

std::optional<int> pyramidWarltCtrl::getSeasonPoint(int row, bool isWin) {
  std::optional<int> point;
  // There is no early exit, so the last fitting row wins; without one the result is empty. In
  // `result`, 0 stands for a win and 1 for a defeat.
  for (const Table::Entry& e : seasonPoints.rows())
    if (e.value["group"] == row && e.value["result"] == (isWin ? 0 : 1))
      point = e.value["poing"].integer();
  return point;
}

int pyramidWarltCtrl::seasonPointRow(int teamGroup) {
  using namespace gPyramidWarGroupTeamClassify;
  constexpr int kGroupD = 4, kChampionship = 5;
  // Only HC_GROUP and NONE are translated, to 5 and 4; other values pass through unchanged.
  return teamGroup == HC_GROUP ? kChampionship : teamGroup == NONE ? kGroupD : teamGroup;
}

std::string pyramidWarltCtrl::getGroupNameByGroupID(int id) {
  using namespace gPyramidWarGroupTeamClassify;
  // These names aren't passed through `i18n` here, unlike those from `getDayName`. NONE and
  // unknown ids share the default.
  switch (id) {
    case A_GROUP:
      return "Seasonfight_text_04";
    case B_GROUP:
      return "Seasonfight_text_05";
    case C_GROUP:
      return "Seasonfight_text_06";
    case HC_GROUP:
      return "Seasonfight_btn_14";
    default:
      return "Seasonfight_text_55";
  }
}

Table pyramidWarltCtrl::getPyramidWarTalentData() {
  Table list;
  for (const Table::Entry& row : talents.rows()) list.push(row.value.table().copy());
  return list;
}
