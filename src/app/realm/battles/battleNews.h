// What the player's alliance learns about battles on the map.
#pragma once

#include <optional>

#include "app/state/others/allianceRecords.h"
#include "app/state/world/marchQueue.h"

namespace battleNews {

// A lord's side in the history of battles.
Table sideOf(const Member& lord);

// Records a fight for a building or place. `holder` is the alliance that held it, if any. The
// history lists the fights in which the player's alliance took part, and the log lists attacks on
// what it held.
void tellSiege(const MarchQueue& attack, const Member& attacker,
               const std::optional<Alliance>& holder, bool isWon);

}  // namespace battleNews
