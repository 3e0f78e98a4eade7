// The reports that mails hold, opened from elsewhere.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace mailFunctions {

// Fetches a report and shows it, or tells that it is no longer kept; then false. `playerId` is
// whoever shared it.
bool doRequestMailReport(MailId mailId, const Value& needView, PlayerId playerId);

}  // namespace mailFunctions
