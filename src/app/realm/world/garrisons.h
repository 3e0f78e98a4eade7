// The soldiers whom other lords have at home, and the stores that they guard.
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

// What can be taken from him of food, and as much of wood. Whoever was plundered has all of it
// again after a day.
double storesOf(const Member& lord);
void plunder(const Member& lord, double taken);

}  // namespace garrisons
