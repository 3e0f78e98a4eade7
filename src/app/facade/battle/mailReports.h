// Lets other screens open the reports that mails contain.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace mailFunctions {

// Fetches a report and shows it. If it is no longer kept, tells the player and returns false.
// `playerId` is the player who shared it.
bool doRequestMailReport(MailId mailId, const Value& needView, PlayerId playerId);

}  // namespace mailFunctions
