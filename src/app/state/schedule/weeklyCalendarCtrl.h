// The activities of the present week, day by day.
#pragma once

#include <optional>

#include "app/state/base/playerModule.h"

struct CalendarEntry : Record {
  RECORD(CalendarEntry)
  FIELD(Value, id)
  FIELD(Value, actType)
  FIELD(Value, fromClient)
  FIELD(double, pow)                       // sort key of the columns
  FIELD(std::optional<double>, beginTime)  // server time
  FIELD(Value, childId)                    // related activity, usually none
};

class weeklyCalendarCtrl : public PlayerModule {
 public:
  weeklyCalendarCtrl();

  // Lists of entries by weekday, "1" to "7".
  Table getDailyActivities() const { return activities(false); }
  Table getBigActivities() const { return activities(true); }
  Table getSortedEventList(const Table& list) const;
  // When that weekday of the present week begins, in server time.
  static double beginOf(int weekday);
  // A number for the present week, useful only to compare weeks.
  int getCurWeek() const;

 private:
  Table activities(bool areBig) const;
};
