// Many screens side by side in one picture, large enough to be read.
#pragma once

#include "app/start/commandLine.h"

// Draws the screens that `line.open` names (see `screensOf`) into the file, and into further files
// if they don't fit. Returns the program's exit code.
int drawContactSheets(const std::string& file, const CommandLine& line);
