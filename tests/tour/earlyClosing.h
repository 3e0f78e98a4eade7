// Closes screens while their requests are under way, and lets the answers come. A callback that
// still uses its closed screen then ends the process with a report of the sanitizer.
#pragma once

#include <string>
#include <vector>

#include "app/start/clientRun.h"

// Closes the sample during the requests that it sends when it opens, and during those that taps
// send. Where a tap asks a question, the screen also closes before the answer "yes". Returns the
// errors in the log.
std::vector<std::string> closeEarly(const std::string& sample, const ClientRun& run);
