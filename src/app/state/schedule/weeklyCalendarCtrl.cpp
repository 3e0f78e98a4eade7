/*
 * Works out on which days of the present week players can take part in each activity. `openings`
 * takes the present state and its end from `activityShowCtrl`, walks back to the start of the week
 * and then forward through the repeating states. `activities` spreads the resulting openings over
 * seven lists, using `beginOf` for the bounds of the days. All of this is computed anew on each
 * call.
 */
#include "app/state/schedule/weeklyCalendarCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/schedule/activityTimeRead.h"
#include "app/state/schedule/weeklyCalendarRead.h"

PLAYER_MODULE(weeklyCalendarCtrl);

namespace {

constexpr double kDay = 86400, kWeek = 7 * kDay;

struct Opening {
  double begin, end;
};

// When players can take part in an activity between `from` and `to`. Its states follow each other
// without a gap.
std::vector<Opening> openings(ActivityId id, double from, double to) {
  using namespace gActivityState;
  constexpr int kOrder[] = {CLOSE, PREPARE, OPEN};
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  // `state` is an index into `kOrder`, which requires CLOSE, PREPARE and OPEN to be consecutive
  // numbers in that order.
  int state = schedule.getStateByID(id) - CLOSE;
  // The id must be that of a scheduled activity, because only those have a time. `activities`
  // takes its ids from the schedule itself.
  const double known = schedule.getTimeInfoByID(id)->getFinishTime();
  double end = known;
  auto length = [&](int place) { return activityTimeRead::getDuration(id, kOrder[place]); };
  // A cycle without length would never move `end`, and the loops below wouldn't finish.
  if (length(0) + length(1) + length(2) <= 0) return {};  // the activity's file is damaged
  // Taking a state's length from its end gives the end of the state before it. If OPEN lasts 3
  // days and ends on Friday, PREPARE ended on Tuesday. Afterwards `end` isn't later than `from`,
  // and `state` is the one that ended there.
  while (end > from) {
    end -= length(state);
    state = (state + 2) % 3;
  }
  std::vector<Opening> all;
  while (end < to) {
    state = (state + 1) % 3;
    // At this point `end` is still the end of the previous state, and so the beginning of this
    // one.
    const double begin = end + activityTimeRead::getLead(id);
    // Up to the known end, the plain lengths retrace the walk back, so that it meets `known`
    // exactly. Later states end where `getEnd` puts them, which may be at midnight.
    end = end < known ? end + length(state) : activityTimeRead::getEnd(id, kOrder[state], end);
    const double last = end - activityTimeRead::getTail(id);
    if (kOrder[state] == OPEN && last > from && begin < to) all.push_back({begin, last});
  }
  return all;
}

}  // namespace

weeklyCalendarCtrl::weeklyCalendarCtrl() { announce("MESSAGE_SERVER_ACTIVITY_WEEKLY"); }

// The week has one column for each activity. The column shows when the present opening began or, if
// the activity isn't open, when the next opening begins, even if that is after this week.
Table weeklyCalendarCtrl::activities(bool areBig) const {
  // How far past this week to look for the next opening. If none is found, an entry shows the
  // beginning of its own opening.
  constexpr double kLongestPause = 4 * kWeek;
  const double now = serviceFunctions::systemTime(), monday = beginOf(1);
  Table days;
  for (int day = 1; day <= 7; ++day) days.set(std::to_string(day), Table());
  for (const Value& id : module<activityShowCtrl>().getActivityIDAry().values()) {
    std::optional<Table> order = weeklyCalendarRead::getActivityOrder(id);
    if (!order || (*order)["isBig"].isTrue() != areBig) continue;
    const std::vector<Opening> all = openings(id, monday, monday + kWeek + kLongestPause);
    // The openings are in order of time, so the first that hasn't ended is the present or the next
    // one.
    const auto next =
        std::ranges::find_if(all, [now](const Opening& opening) { return opening.end > now; });
    for (const Opening& opening : all)
      for (int day = 1; day <= 7; ++day) {
        double begin = beginOf(day);
        // An opening that ends exactly at midnight doesn't touch the day that begins then: from
        // Tuesday 0:00 to Friday 0:00 it is listed under "2", "3" and "4".
        if (opening.end <= begin || opening.begin >= begin + kDay) continue;
        days[std::to_string(day)].table().push(
            Table{{"id", id},
                  {"pow", (*order)["pow"]},
                  {"beginTime", (next == all.end() ? opening : *next).begin}});
      }
  }
  return days;
}

Table weeklyCalendarCtrl::getSortedEventList(const Table& list) const {
  std::vector<Value> entries;
  for (const Value& entry : list.values()) entries.push_back(entry);
  // Lowest `pow` first. Entries with equal `pow` keep their order.
  std::ranges::stable_sort(entries, {}, [](const Value& entry) { return entry["pow"].num(); });
  Table sorted;
  for (const Value& entry : entries) sorted.push(entry);
  return sorted;
}

// On a Wednesday, weekday 3, `beginOf(1)` goes back two days from today's midnight to Monday.
double weeklyCalendarCtrl::beginOf(int weekday) {
  const double now = serviceFunctions::systemTime();
  const double today = serviceFunctions::getTomorrowZeroHourUTC(now) - kDay;
  return today + (weekday - serviceFunctions::getWeekDay(now)) * kDay;
}

// Mondays are seven days apart, so the number grows by one each week. Monday 5 January 1970 is day
// 4, which gives 0; the next is day 11, which gives 1.
int weeklyCalendarCtrl::getCurWeek() const { return int(beginOf(1) / kWeek); }
