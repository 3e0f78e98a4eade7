// What luck brings out of a pack.
#pragma once

#include "engine/base/value.h"

namespace packLuck {

// One of its random contents, {itemID, num}: one that the player's castle is high enough for, if
// there is any. Empty when it has none.
Table draw(const Table& random);

}  // namespace packLuck
