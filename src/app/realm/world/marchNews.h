// Tells the screens about marches: the war hall, the watch tower, and the lists of garrisons.
#pragma once

#include "app/state/world/marchQueue.h"

namespace marchNews {

void added(const MarchQueue& march);
void updated(const MarchQueue& march);
void removed(const MarchQueue& march);   // `march` as it was before the change
void weakened(const MarchQueue& march);  // the army has lost soldiers
// The watch tower has a separate list for the raiders of the alliance's event.
void raidersCame(const MarchQueue& march);
void raidersLeft(const MarchQueue& march);
// The raiders turn to another place.
void raidersTurned(const MarchQueue& before, const MarchQueue& march);

}  // namespace marchNews
