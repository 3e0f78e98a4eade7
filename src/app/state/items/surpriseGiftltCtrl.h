// The configuration of surprise gifts that change how the castle looks.
#pragma once

#include "engine/base/value.h"

namespace surpriseGiftltCtrl {

// [{itemID, appearance, lastTime}]. `appearance` is a list of two numbers, of which only the first
// matters: the id of the look. `lastTime` is how many seconds the castle keeps the look.
Table getSurpirseItemConfig();

}  // namespace surpriseGiftltCtrl
