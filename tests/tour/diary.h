// The diary records what a player meets: for each sample and each tap in it, which screens open,
// which requests are sent with which data, and all texts with their colours. Two diaries, written
// before and after a change, show what the change does to the player:
//
//   client_screens --diary before && … && client_screens --diary after && diff -r before after
#pragma once

#include <string>
#include <string_view>

#include "app/start/clientRun.h"

// Writes a page for each chosen sample (see `screensOf`) and each edition into a folder that is new
// or empty. Returns the program's exit code.
int writeDiary(const std::string& folder, std::string_view choice, const ClientRun& run);
