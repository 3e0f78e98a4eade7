// The army that attacks an alliance's members in the event of `romeActivityCtrl`, as the watch
// tower's screens show it.
#pragma once

#include "app/state/world/marchQueue.h"

namespace soulArmy {

inline constexpr const char* kHead = "roman_full.png";
// The picture of the event's troops, or of their leader.
const char* headOf(const Table& from);

// Whether the player ignores the marches of this army. The player can only ignore all of them, and
// can't undo that.
bool isIgnored();
// Asks the player for confirmation, then ignores the marches and notifies the screens.
void askToIgnore(Fn<void()> done = {});

MarchQueue::Shown first();

}  // namespace soulArmy
