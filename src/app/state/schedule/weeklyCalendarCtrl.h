// The activities of the present week, day by day, as the schedule has them.
#pragma once

#include <optional>

#include "app/state/base/playerModule.h"

struct CalendarEntry : Record {
  RECORD(CalendarEntry)
  FIELD(Value, id)
  FIELD(Value, actType)
  FIELD(Value, fromClient)
  FIELD(double, pow)                       // columns go by it
  FIELD(std::optional<double>, beginTime)  // server time
  FIELD(Value, childId)                    // a related activity; mostly nothing
};

class weeklyCalendarCtrl : public PlayerModule {
 public:
  weeklyCalendarCtrl();

  // Lists of entries by weekday, "1" to "7".
  Table getDailyActivities() const { return activities(false); }
  Table getBigActivities() const { return activities(true); }
  Table getSortedEventList(const Table& list) const;
  // When that weekday begins at the server, in the present week.
  static double beginOf(int weekday);
  // Counts the weeks; comparing is all that the number is good for.
  int getCurWeek() const;

 private:
  Table activities(bool areBig) const;
};
