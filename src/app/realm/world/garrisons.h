// The soldiers whom other lords have at home.
#pragma once

#include "app/state/others/allianceRecords.h"

namespace garrisons {

constexpr double kAtHome = 0.08;  // of a lord's power are soldiers in his city

// Each prefers two kinds of soldiers: whoever scouts him knows whom to send. After a battle with
// the player it takes him a day to have all of them again.
Table of(const Member& lord);
// With whom he marches on a city: most of them, and most of those whom so many friends from his
// alliance have.
Table forRaid(const Member& lord, int friends);
// That part of them is left after a battle.
void weaken(const Member& lord, double left);

}  // namespace garrisons
