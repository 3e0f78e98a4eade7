#pragma once

#include "app/constdef/ids.h"

namespace thingUse {

// Of the castle: before it there is nothing that the item would be good for.
int castleLevel(ItemId id);

}  // namespace thingUse
