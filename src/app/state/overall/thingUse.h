// Whether a thing is of use to the player as he stands now.
#pragma once

#include <string>

#include "app/constdef/ids.h"

namespace thingUse {

// Of the castle: before it there is nothing that the item would be good for.
int castleLevel(ItemId id);
// Why it is of no use to him yet, or no more; empty when it is. Sellers tell it.
std::string obstacle(ItemId id);

}  // namespace thingUse
