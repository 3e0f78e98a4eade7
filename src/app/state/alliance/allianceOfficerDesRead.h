// The officers' posts and what they add.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace allianceOfficerDesRead {

std::string getOfficerName(int officerType);  // a text key
// [{attribute = [buff id, 1 per mille or 2 flat, value]}], the four posts and then the leader.
Table getExpalin();

}  // namespace allianceOfficerDesRead
