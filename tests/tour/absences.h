// Compares the list of what this client lacks (engine/system/absent.h) with what it has.
#pragma once

#include <string>
#include <vector>

// Returns a complaint for each name that is listed but exists, and for each hook that is empty but
// not listed. Other missing things needn't be found here, because a call to one is logged.
std::vector<std::string> wrongAbsences();
