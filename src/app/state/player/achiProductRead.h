// Which achievements of the phone's platform correspond to those of the game.
#pragma once

#include "engine/base/value.h"

namespace achiProductRead {

// The platform's ids, by the game's ids, of the steps before an achievement and, if it is
// `reached`, of the achievement itself.
Table getForwardListID(const Value& id, bool reached);

}  // namespace achiProductRead
