/*
 * Turns the `activityTime` table, with a row for each activity, into answers about names, listing,
 * order and time. The table gives times in days, and `secondsOf` converts them to whole seconds.
 * `getEnd` builds on `getDuration`, so a state's end follows the same defaults as its length.
 * Nothing is kept between calls.
 */
#include "app/state/schedule/activityTimeRead.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/schedule/midnight.h"

READER_OPERATION(activityTimeRead, getActivityNameByID);

namespace {

const ConfigTable activities("activityTime");
constexpr double kDay = 86400;
// How long a state lasts if the table doesn't say.
constexpr double kPrepareDays = 1, kOpenDays = 3, kCloseDays = 3;

// Days may be fractions: 0.5 gives 43200. Rounding removes the residue of the multiplication,
// which would otherwise spoil the test for whole days in `getEnd`.
double secondsOf(ActivityId id, Key days, double usual = 0) {
  return std::round(activities.value(id, days).num(usual) * kDay);
}

}  // namespace

// The key is returned, not the translated text, and only if the language has it.
std::string activityTimeRead::getActivityNameByID(ActivityId id) {
  std::string key = "activity_name_" + id.text();
  return i18n.has(key) ? key : "";
}

bool activityTimeRead::getActivityEnemyShowByID(ActivityId id) {
  return activities.value(id, "enemyShow").isTrue();
}

bool activityTimeRead::getActivityShowInRechargefByID(ActivityId id) {
  return activities.value(id, "showInRecharge").isTrue();
}

Table activityTimeRead::getOrder(ActivityId id) {
  return {{"beginorde", activities.value(id, "beginorde").num()},
          {"prepareorder", activities.value(id, "prepareorder").num()}};
}

// Any state other than PREPARE and OPEN gets the length of a closed one.
double activityTimeRead::getDuration(ActivityId id, int state) {
  switch (state) {
    case gActivityState::PREPARE:
      return secondsOf(id, "prepareDays", kPrepareDays);
    case gActivityState::OPEN:
      return secondsOf(id, "openDays", kOpenDays);
    default:
      return secondsOf(id, "closeDays", kCloseDays);
  }
}

double activityTimeRead::getEnd(ActivityId id, int state, double begin) {
  const double duration = getDuration(id, state), end = begin + duration;
  // A preparation of 1 day that begins at 10:00 would end at 10:00 the next day. The nearest
  // midnight is the one before, so it lasts 14 hours; begun at 15:00, it lasts 33. Shorter or
  // uneven preparations keep their exact length.
  const bool isForDays = duration >= kDay && std::fmod(duration, kDay) == 0;
  return state == gActivityState::PREPARE && isForDays ? nearestMidnight(end) : end;
}

double activityTimeRead::getLead(ActivityId id) { return secondsOf(id, "leadDays"); }
double activityTimeRead::getTail(ActivityId id) { return secondsOf(id, "tailDays"); }
