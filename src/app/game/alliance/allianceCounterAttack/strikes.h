// The players who struck the alliance, for the screens about striking back.
#pragma once

#include <vector>

#include "app/state/allianceWorks/allianceCounterAttackCtrl.h"

struct StrikeGoal {
  double hurt = 0;      // damage to deal back
  double achieved = 0;  // damage dealt so far
  double gold = 0;      // reward for reaching the goal
};
StrikeGoal strikeGoal(const StrikeRecord& strike);
// Returns the strikes with the highest reward first. Among equal rewards, the one updated last is
// first.
std::vector<StrikeRecord> sortedStrikes(const Table& strikes);
// The player's name, with the abbreviation of their alliance if they have one.
std::string strikerName(const StrikeRecord& strike);
