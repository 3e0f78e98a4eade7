// Who struck the alliance, as the screens for striking back show it.
#pragma once

#include <vector>

#include "app/state/allianceWorks/allianceCounterAttackCtrl.h"

struct StrikeGoal {
  double hurt = 0;      // damage to deal back
  double achieved = 0;  // of it
  double gold = 0;      // for all of it
};
StrikeGoal strikeGoal(const StrikeRecord& strike);
// The richest reward first, then what changed last.
std::vector<StrikeRecord> sortedStrikes(const Table& strikes);
// With the alliance's abbreviation, when he has one.
std::string strikerName(const StrikeRecord& strike);
