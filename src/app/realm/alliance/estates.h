// What each alliance owns, while the player is in another one.
#pragma once

#include "engine/base/value.h"

namespace estates {

// The player leaves that alliance.
void keep(long long aid);
// He has entered that one.
void bringOut(long long aid);
// What his former alliances own under that topic, by alliance.
Table left(Key topic);

}  // namespace estates
