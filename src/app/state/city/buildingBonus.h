// What some buildings add to the player's bonuses with each of their levels.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/playerBonus.h"

namespace buildingBonus {

// The column of a building's levels that has it, in per cent.
inline constexpr std::string_view kColumn = "bonus";

const char* getTitle(BuildingId bid);  // a text key; null for a building without one
double getShare(PlayerBonus bonus);

}  // namespace buildingBonus
