// Who fights for what belongs to no lord: the monsters of the map, and those who hold its
// strongholds and cities besides the holders' armies.
#pragma once

#include "app/state/world/realmMap.h"

namespace guards {

// Two kinds of soldiers of that rank, 60 % of the first: [{id, num}].
Table soldiers(int rank, double num, int first = 400, int second = 600);
// Each level is a little stronger than the one before, also where soldiers of a higher rank begin.
// A boss is worth three monsters of his level.
Table ofMonster(int level, bool isBoss);
// Those of an alliance's building, with so many gunners besides.
Table watch(double gunners = 0);
// Those of a monster or boss, too; nobody in a lord's city.
Table ofPlace(const MapObject& place);
// All whom an attacker meets: those, and the armies with which its holders guard the place.
Table allAt(const MapObject& place);
double countOf(const MapObject& place);

}  // namespace guards
