// Tells the screens about marches: the war hall, the watch tower, and the lists of garrisons.
#pragma once

#include "app/state/world/marchQueue.h"

namespace marchNews {

void added(const MarchQueue& march);
void updated(const MarchQueue& march);
void removed(const MarchQueue& march);   // `march` as it was before the change
void weakened(const MarchQueue& march);  // the army has lost soldiers
// The raiders in the alliance's event, of whom the watch tower has a list of its own.
void raidersCame(const MarchQueue& march);
void raidersLeft(const MarchQueue& march);
// The raiders turn to another place.
void raidersTurned(const MarchQueue& before, const MarchQueue& march);

}  // namespace marchNews
