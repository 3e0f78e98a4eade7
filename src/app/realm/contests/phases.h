// A season whose states follow each other. Within a state, the player's alliance has its own
// battles.
#pragma once

#include "engine/base/value.h"

struct Phases {
  Table times;                           // {stateEndTime, allianceStateEndTime}
  bool (*isBattling)();                  // whether `allianceStateEndTime` applies
  void (*advance)(double time);          // begins the next state at `time`
  void (*advanceAlliance)(double time);  // begins or ends the alliance's battle
};

// Ends the states and battles that are over by `now`, one after another. Returns whether there were
// any.
bool followPhases(const Phases& phases, double now);
