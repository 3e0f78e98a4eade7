// What the player's alliance reads of battles on the map.
#pragma once

#include <optional>

#include "app/state/others/allianceRecords.h"
#include "app/state/world/marchQueue.h"

namespace battleNews {

// A lord's side in the history of battles.
Table sideOf(const Member& lord);

// The fight for a building or a place that `holder` held, if anybody did. The history has those in
// which the alliance took part, and the log tells of attacks on what it held.
void tellSiege(const MarchQueue& attack, const Member& attacker,
               const std::optional<Alliance>& holder, bool isWon);

}  // namespace battleNews
