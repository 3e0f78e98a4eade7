// The configuration of surprise gifts that change how the castle looks.
#pragma once

#include "engine/base/value.h"

namespace surpriseGiftltCtrl {

// [{itemID, appearance, lastTime}]: the looks as a list of ids and counts, and for how many
// seconds.
Table getSurpirseItemConfig();

}  // namespace surpriseGiftltCtrl
