// Runs the client in a window, or draws a single picture of it.
#pragma once

#include "app/start/commandLine.h"

// Logged once the window shows something.
inline constexpr char kFirstFrameNote[] = "the first frame is drawn";

// Runs until the window is closed or the picture is drawn. Returns the program's exit code.
int runClient(const CommandLine& line);
