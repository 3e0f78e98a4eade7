// Checks taps that aren't part of any sample: on the main screen, the city's buildings, the world
// map, and the items in the bag.
#pragma once

#include <string>
#include <vector>

// Logs in, taps all these places and reports where they lead, see doors.h. Returns the errors in
// the log.
std::vector<std::string> tapHome(const std::string& edition);
