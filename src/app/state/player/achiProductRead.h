// Which achievements of the phone's platform correspond to those of the game.
#pragma once

#include "engine/base/value.h"

namespace achiProductRead {

// The platform's ids for the steps before an achievement and, if `reached`, for the achievement
// itself; the keys are the game's ids.
Table getForwardListID(const Value& id, bool reached);

}  // namespace achiProductRead
