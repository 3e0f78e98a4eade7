// The list of what this client lacks (engine/system/absent.h), compared with what it has.
#pragma once

#include <string>
#include <vector>

// Names that are listed and exist, and hooks that are empty and aren't listed. Calls that find
// nothing tell so themselves.
std::vector<std::string> wrongAbsences();
