// Rules of using items that hang on the player's state.
#pragma once

#include "engine/value.h"

namespace itemLogic {

// Whether castle, lord and bag allow the player to use the item; with `showTip` he is told why not.
bool checkUseCond(const Value& itemId, bool showTip = false);

}  // namespace itemLogic
