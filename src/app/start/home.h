// The doors of the main screen and of the city's buildings, which no sample has.
#pragma once

#include <string>

// Logs in, taps them all and tells where they lead; see doors.h.
void tapHome(const std::string& edition);
