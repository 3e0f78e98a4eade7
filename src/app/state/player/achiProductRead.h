// Which achievements of the phone's platform correspond to those of the game.
#pragma once

#include "engine/base/value.h"

namespace achiProductRead {

// The platform's ids of what the player has achieved, by the game's ids: the steps before that
// achievement, and the achievement itself if it is `reached`.
Table getForwardListID(const Value& id, bool reached);

}  // namespace achiProductRead
