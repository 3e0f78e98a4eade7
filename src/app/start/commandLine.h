// The switches of the client's command line.
#pragma once

#include <optional>
#include <string>

#include "app/start/clientRun.h"
#include "engine/base/value.h"

struct CommandLine {
  ClientRun run;
  // A screen's class; without one the client starts as a player starts it. For a sheet and the tour
  // a choice of samples; without one all.
  std::string open;
  std::optional<Args> data;  // in the place of the screen's sample
  std::string shot;          // a picture's file: the client draws it and ends
  std::string sheet;         // the same for all screens that `open` names, side by side
  std::string diary;         // a folder for what a player meets there
  double secondsToShot = 1;  // until what fades or flies in has come
  bool isTour = false;
  bool isLooks = false;  // a tour that only looks
  bool isDoors = false;
  bool isRecovery = false;
  bool isHelp = false;
  bool isNewRealm = false;  // forgets the game that was played
  bool isNewLord = false;   // does so, too, and begins in a bare city
};

// Nothing when the switches can't be understood; `error` then says why.
std::optional<CommandLine> readCommandLine(int count, char** words, std::string& error);
// What the switches are.
extern const char* const kUsage;
