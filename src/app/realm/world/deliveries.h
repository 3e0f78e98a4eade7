// Goods and soldiers that friends send each other.
#pragma once

#include "app/state/world/marchQueue.h"

// The player reads that his soldiers have come to a friend's city.
void tellHelpArrived(const MarchQueue& march);
