// What the calendar says of the timed activities.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct CalendarDescription : Record {
  RECORD(CalendarDescription)
  FIELD(std::string, name)     // text key
  FIELD(std::string, icon)     // picture; may be empty
  FIELD(std::string, des)      // text key
  FIELD(std::string, rewards)  // ids of items, joined by ";"; may be empty
};

namespace weeklyCalendarRead {

struct Described {
  std::optional<CalendarDescription> description;
  bool isShown = false;  // in the calendar at all
};
Described getActivityDesById(ActivityId id, const Value& actType = {},
                             const Value& fromClient = {});
// {tips, pow, isBig}: whether it may be marked as new, its column's place, and on which page it
// stands; nothing for what the calendar lacks.
std::optional<Table> getActivityOrder(ActivityId id);

}  // namespace weeklyCalendarRead
