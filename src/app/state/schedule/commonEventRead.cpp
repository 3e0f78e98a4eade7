/*
 * Wraps an event's row of the `commonEvent` table in a typed record, or returns nothing for an id
 * without a row.
 */
#include "app/state/schedule/commonEventRead.h"

#include "app/state/base/configTable.h"

static const ConfigTable events("commonEvent");

std::optional<CommonEvent> commonEventRead::getInfoByEID(ActivityId id) {
  if (!events.has(id)) return {};
  return CommonEvent(events.row(id));
}
