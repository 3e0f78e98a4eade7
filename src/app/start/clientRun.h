// Begins and ends a run of the client, in a given edition and language.
#pragma once

#include <string>

struct ClientRun {
  std::string edition;    // "kest" or "zym"; empty for the build's own
  std::string language;   // empty for the player's choice or the device's language
  double height = 0;      // the screen's height in design points; 0 for the default
  bool isPlayed = false;  // begins with the login; otherwise logged in, with an empty scene
};

// Sets up the client from scratch: the edition's classes, the texts, the screen and the game flow.
// The state follows when it is first asked for.
void beginRun(const ClientRun& run);
// Ends the run and frees everything that it created.
void endRun();
