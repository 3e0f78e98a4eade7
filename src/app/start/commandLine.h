// The switches of the client's command line.
#pragma once

#include <optional>
#include <string>

#include "app/start/clientRun.h"
#include "engine/base/value.h"

struct CommandLine {
  ClientRun run;
  // The class of a screen; without one the client starts as it does for a player.
  std::string open;
  std::optional<Args> data;  // replaces the data of the screen's sample
  std::string shot;          // file for a picture; the client draws it and exits
  double secondsToShot = 1;  // leaves time for everything to fade or fly in
  bool isHelp = false;
  bool isNewRealm = false;  // discards the saved game
  bool isNewLord = false;   // discards the saved game and starts with a new lord in a bare city
};

// Returns nothing if the switches can't be understood, and says why in `error`.
std::optional<CommandLine> readCommandLine(int count, char** words, std::string& error);
extern const char* const kUsage;
