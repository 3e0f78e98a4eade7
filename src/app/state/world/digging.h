// How fast soldiers dig for resources, and what an army gets out of a field on the map.
#pragma once

#include "app/state/world/marchQueue.h"

// How much of that resource the soldiers of the march dig per hour in an alliance's mine.
double diggingSpeed(const MarchQueue& march, int resource);

namespace fieldDigging {

// What lies in a field of that kind, a gIDDef; 0 where there is nothing to dig.
int resourceAt(ObjId field);
// How much of an army's load a unit of that resource takes up.
double weightAt(ObjId field);
// The bonus on the march's digging speed, as a fraction. The army digs that much more in the same
// time, rather than returning earlier. An army at work keeps in `haste` the value from its arrival;
// a bonus gained later only shortens its stay.
double hasteOf(const MarchQueue& march);
// Seconds until the army is laden or the field empty; 0 where there is nothing to dig.
double secondsOf(const MarchQueue& march);
// What an army at work has dug so far: [{id, num}].
Table dugBy(const MarchQueue& march);
// The fraction of a unit that the army has to leave behind. The next army starts with it as its
// `rest`: gold is dug in such small numbers that a small bonus would otherwise have no effect.
double restOf(const MarchQueue& march);

}  // namespace fieldDigging
