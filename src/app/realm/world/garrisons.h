// The soldiers that other lords have at home, and the stores that they guard.
#pragma once

#include "app/state/others/allianceRecords.h"

namespace garrisons {

constexpr double kAtHome = 0.08;  // the share of a lord's power that is in the city

// Returns the soldiers in the lord's city. Each lord prefers two kinds, so a player who scouts the
// city knows which soldiers to send. After a battle with the player, it takes a day until all
// soldiers are back.
Table of(const Member& lord);
// Returns the army with which the lord marches on a city: most of their own soldiers, and most of
// those of `friends` other members of their alliance.
Table forRaid(const Member& lord, int friends);
// Leaves the lord that share of their soldiers after a battle.
void weaken(const Member& lord, double left);

// Returns the amount of food, and also of wood, that can be taken from the lord. After a day, a
// plundered lord has all of it again.
double storesOf(const Member& lord);
void plunder(const Member& lord, double taken);

}  // namespace garrisons
