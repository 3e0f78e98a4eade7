// The configuration of surprise gifts that change how the castle looks.
#pragma once

#include "engine/base/value.h"

namespace surpriseGiftltCtrl {

// [{itemID, appearance, lastTime}]: `appearance` lists the looks as ids and counts, `lastTime` is
// in seconds.
Table getSurpirseItemConfig();

}  // namespace surpriseGiftltCtrl
