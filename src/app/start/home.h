// The doors that no sample has: of the main screen, the city's buildings, the world map, and of
// things in the bag.
#pragma once

#include <string>
#include <vector>

// Logs in, taps them all and tells where they lead, see doors.h. Gives the errors in the log.
std::vector<std::string> tapHome(const std::string& edition);
