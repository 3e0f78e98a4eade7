// Lets other screens open the reports that mails contain.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace mailFunctions {

// Shows the report in a mail that the client has stored. If it has no such mail, tells the player
// and returns false. `needView` and `playerId` have no effect.
bool doRequestMailReport(MailId mailId, const Value& needView, PlayerId playerId);

}  // namespace mailFunctions
