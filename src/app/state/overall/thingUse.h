#pragma once

#include "app/constdef/ids.h"

namespace thingUse {

// The castle level from which the item is of use.
int castleLevel(ItemId id);

}  // namespace thingUse
