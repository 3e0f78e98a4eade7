// The configuration of surprise gifts that change how the castle looks.
#pragma once

#include "engine/base/value.h"

namespace surpriseGiftltCtrl {

// [{itemID, appearance, lastTime}]: `appearance` is the id of the look and then 1, `lastTime` is in
// seconds.
Table getSurpirseItemConfig();

}  // namespace surpriseGiftltCtrl
