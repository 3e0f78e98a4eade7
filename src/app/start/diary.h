// The diary of what a player meets: for each sample and each tap in it which screens open and which
// requests go out, with their data, and all texts with their colours. Two folders, written before
// and after a change, tell what it does to the player:
//
//   client --diary before && … && client --diary after && diff -r before after
#pragma once

#include <string>
#include <string_view>

#include "app/start/clientRun.h"

// Writes a page for each sample of the choice, see `screensOf`, and each edition into a folder that
// is new or empty. Gives the program's exit code.
int writeDiary(const std::string& folder, std::string_view choice, const ClientRun& run);
