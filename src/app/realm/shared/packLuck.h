// Draws the random contents of packs.
#pragma once

#include "engine/base/value.h"

namespace packLuck {

// Returns one of the random contents, {itemID, num}: if possible, one that the player's castle is
// high enough for. Empty if there are no contents.
Table draw(const Table& random);

}  // namespace packLuck
