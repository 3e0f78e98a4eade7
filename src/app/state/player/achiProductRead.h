// Which achievements of the phone's platform go with the game's own.
#pragma once

#include "engine/base/value.h"

namespace achiProductRead {

// The platform's ids that this progress implies, by the game's: the steps before that achievement,
// and its own once it is reached.
Table getForwardListID(const Value& id, bool reached);

}  // namespace achiProductRead
