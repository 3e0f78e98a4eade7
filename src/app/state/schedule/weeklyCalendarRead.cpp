/*
 * Looks up activities in the `weeklyCalendar` table, for their description or their place in the
 * calendar. An id without a row yields an empty result.
 */
#include "app/state/schedule/weeklyCalendarRead.h"

#include "app/state/base/configTable.h"
#include "app/state/schedule/activityTimeRead.h"

static const ConfigTable activities("weeklyCalendar");

// The name comes from `activityTimeRead`. It is added to a copy, so that the configuration's row
// stays as it is. The last two parameters have no influence.
weeklyCalendarRead::Described weeklyCalendarRead::getActivityDesById(ActivityId id, const Value&,
                                                                     const Value&) {
  if (!activities.has(id)) return {};
  Table description = activities.row(id).copy();
  description.set("name", activityTimeRead::getActivityNameByID(id));
  return {CalendarDescription(description), true};
}

// This is the table's own row, not a copy as above, so callers should only read it.
std::optional<Table> weeklyCalendarRead::getActivityOrder(ActivityId id) {
  if (!activities.has(id)) return {};
  return activities.row(id);
}
