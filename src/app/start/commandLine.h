// The switches of the client's command line.
#pragma once

#include <optional>
#include <string>

#include "app/start/clientRun.h"
#include "engine/base/value.h"

struct CommandLine {
  ClientRun run;
  std::string open;  // a screen's class; without one the client starts as a player starts it
  std::optional<Args> data;  // in the place of the screen's sample
  std::string shot;          // a picture's file: the client draws it and ends
  double secondsToShot = 1;  // until what fades or flies in has come
  bool isTour = false;
  bool isHelp = false;
};

// Nothing when the switches can't be understood; `error` then says why.
std::optional<CommandLine> readCommandLine(int count, char** words, std::string& error);
// What the switches are.
extern const char* const kUsage;
