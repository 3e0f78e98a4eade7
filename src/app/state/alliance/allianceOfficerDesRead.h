// The officers' posts and the bonuses that they give.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace allianceOfficerDesRead {

std::string getOfficerName(int officerType);  // a text key
// The bonuses of the four posts, followed by the leader's: [{attribute = [buff id, 1 for per mille
// or 2 for a flat value, value]}].
Table getExpalin();

}  // namespace allianceOfficerDesRead
