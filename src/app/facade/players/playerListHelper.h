// The lists of players that screens ask for before they show them.
#pragma once

#include "app/common/tabMachine/tab.h"

namespace playerListHelper {

// Brings allianceMgr's list of the own alliance up to date. Ends after so many seconds also without
// an answer.
Tab tabRequestAlliance(double seconds);

}  // namespace playerListHelper
