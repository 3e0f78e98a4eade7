// The player's city attacked by an army that belongs to nobody.
#pragma once

#include "app/state/world/marchQueue.h"

// Whether his soldiers, and those whom friends have sent, hold it. The report calls the attackers
// as `raiders` tells.
bool holdsCity(const Table& raiders, const MarchQueue& march);
