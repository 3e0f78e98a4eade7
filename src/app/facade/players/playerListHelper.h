// Requests the lists of players that screens need before they open.
#pragma once

#include "app/common/tabMachine/tab.h"

namespace playerListHelper {

// Updates allianceMgr's list of the members of the player's alliance. Ends after `seconds` even
// without an answer.
Tab tabRequestAlliance(double seconds);

}  // namespace playerListHelper
