// A season whose states follow each other, and within a state the own alliance's battles.
#pragma once

#include "engine/base/value.h"

struct Phases {
  Table times;                           // {stateEndTime, allianceStateEndTime}
  bool (*isBattling)();                  // whether the second one counts
  void (*advance)(double time);          // to the next state, which begins then
  void (*advanceAlliance)(double time);  // to the battle, or from it
};

// Does what came to its end until now, one after the other. Answers whether there was anything.
bool followPhases(const Phases& phases, double now);
