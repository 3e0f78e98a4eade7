// What each alliance owns, while the player is in another one.
#pragma once

namespace estates {

// The player leaves that alliance.
void keep(long long aid);
// He has entered that one.
void bringOut(long long aid);

}  // namespace estates
