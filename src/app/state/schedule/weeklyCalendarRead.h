// The calendar's configuration of the timed activities.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct CalendarDescription : Record {
  RECORD(CalendarDescription)
  FIELD(std::string, name)     // text key
  FIELD(std::string, icon)     // may be empty
  FIELD(std::string, des)      // text key
  FIELD(std::string, rewards)  // ids of items, joined by ";"; may be empty
};

namespace weeklyCalendarRead {

struct Described {
  std::optional<CalendarDescription> description;
  bool isShown = false;
};
Described getActivityDesById(ActivityId id, const Value& actType = {},
                             const Value& fromClient = {});
// {tips, pow, isBig}: whether the activity may be marked as new, the position of its column, and
// which page it is on. Nothing for an activity that isn't in the calendar.
std::optional<Table> getActivityOrder(ActivityId id);

}  // namespace weeklyCalendarRead
