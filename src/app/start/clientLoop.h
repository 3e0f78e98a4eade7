// The client as its user sees it: in a window, or as one picture.
#pragma once

#include "app/start/commandLine.h"

// Runs until the window is closed, or until the picture is drawn. Gives the program's exit code.
int runClient(const CommandLine& line);
