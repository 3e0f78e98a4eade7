#pragma once

#include "app/constdef/ids.h"

namespace thingUse {

// The lowest castle level at which the item is of use.
int castleLevel(ItemId id);

}  // namespace thingUse
