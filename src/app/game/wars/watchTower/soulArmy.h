// The army that the alliance's event sends, as the tower's screens show it.
#pragma once

#include "app/state/world/marchQueue.h"

namespace soulArmy {

inline constexpr const char* kHead = "roman_full.png";
// The picture of the event's troops, or of their leader.
const char* headOf(const Table& from);

// All its marches at once; nothing takes that back.
bool isIgnored();
// Asks, then ignores them and tells everybody.
void askToIgnore(Fn<void()> done = {});

MarchQueue::Shown first();

}  // namespace soulArmy
