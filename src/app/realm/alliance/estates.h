// Keeps what an alliance owns while the player isn't a member.
#pragma once

#include "engine/base/value.h"

namespace estates {

// Stores what the alliance owns. Call when the player leaves the alliance.
void keep(long long aid);
// Restores what the alliance owns. Call when the player has joined the alliance.
void bringOut(long long aid);
// What the player's former alliances own under `topic`, by alliance.
Table left(Key topic);

}  // namespace estates
