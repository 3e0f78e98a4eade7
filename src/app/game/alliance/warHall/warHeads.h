// The heads shown for single marches: a player's head, or the picture or flag of a place.
#pragma once

#include <optional>

#include "app/game/alliance/warHall/warTargets.h"
#include "engine/pictures/sprite.h"

namespace warHeads {

// With `isFree` a catapult keeps its picture's own size.
void show(Image& head, const Table& record, const std::optional<warTargets::Place>& special,
          bool isFree = false);

}  // namespace warHeads
