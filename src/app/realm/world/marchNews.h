// What the screens hear of a march: the war hall, the watch tower, and the lists of garrisons.
#pragma once

#include "app/state/world/marchQueue.h"

namespace marchNews {

void added(const MarchQueue& march);
void updated(const MarchQueue& march);
void removed(const MarchQueue& march);   // as it was before
void weakened(const MarchQueue& march);  // it has lost soldiers

}  // namespace marchNews
