// The defenders of places that belong to no player: the monsters on the map, and the guards of
// strongholds and cities, who fight beside the armies of the alliance that holds the place.
#pragma once

#include "app/state/world/realmMap.h"

namespace guards {

// `num` soldiers of that rank, 60 % of the kind `first` and 40 % of the kind `second`: [{id, num}].
Table soldiers(int rank, double num, int first = 400, int second = 600);
// A monster's soldiers. Each level is a little stronger than the one before, even where soldiers of
// a higher rank begin. A boss is as strong as three monsters of the same level.
Table ofMonster(int level, bool isBoss);
// The guards of an alliance's building, with `gunners` additional soldiers.
Table watch(double gunners = 0);
// The guards of any place, including monsters and bosses; none for a player's city.
Table ofPlace(const MapObject& place);
double countOf(const MapObject& place);

}  // namespace guards
