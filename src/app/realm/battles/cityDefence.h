// The player's city attacked by an army that belongs to nobody.
#pragma once

#include "app/state/battles/battleRecords.h"
#include "app/state/world/marchQueue.h"

// Whether his soldiers, and those whom friends have sent, hold it.
bool holdsCity(const Fighter& raiders, const MarchQueue& march);
