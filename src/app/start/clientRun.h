// The beginning and the end of a run: which client it is, and what hangs on that.
#pragma once

#include <string>

struct ClientRun {
  std::string edition;    // "kest" or "zym"; empty: as the build is marked
  std::string language;   // empty: as the device and the player's choice say
  double height = 0;      // of the screen, in design points; 0: the usual one
  bool isPlayed = false;  // begins with the login instead of an empty scene, logged in
};

// Everything that the client is made of begins anew: the edition's classes, the texts, the screen
// the game flow, and the state when it is first asked for.
void beginRun(const ClientRun& run);
// Ends all that the run has begun and frees it.
void endRun();
