// How fast soldiers take resources out of the ground, and what an army at a field of the map gets.
#pragma once

#include "app/state/world/marchQueue.h"

// What all soldiers of the march dig of that resource by the hour, in a mine of an alliance.
double diggingSpeed(const MarchQueue& march, int resource);

namespace fieldDigging {

// What lies in a field of that kind, a gIDDef; 0 where there is nothing to dig.
int resourceAt(ObjId field);
// How much faster than others its soldiers dig, a share. As much more do they bring home: nobody
// who is away for a day has anything of an army that is back earlier. One at work keeps in its
// `haste` what that was when it came; what hurries it later only has it back sooner.
double hasteOf(const MarchQueue& march);
// Seconds until the army is laden or the field empty; 0 where there is nothing to dig.
double secondsOf(const MarchQueue& march);
// What it has dug by now, at work: [{id, num}].
Table dugBy(const MarchQueue& march);
// The part of a unit that it leaves there. The next one begins with it, as its `rest`: gold comes
// in so few pieces that a small bonus would bring nothing else.
double restOf(const MarchQueue& march);

}  // namespace fieldDigging
