// The client as its user sees it: in a window, or as one picture.
#pragma once

#include "app/start/commandLine.h"

// What the log says once the window shows something.
inline constexpr char kFirstFrameNote[] = "the first frame is drawn";

// Runs until the window is closed, or until the picture is drawn. Gives the program's exit code.
int runClient(const CommandLine& line);
