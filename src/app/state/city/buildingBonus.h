// What some buildings add to the player's bonuses, by building level.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/playerBonus.h"

namespace buildingBonus {

// The column that has the bonus of each level, in per cent.
inline constexpr std::string_view kColumn = "bonus";

const char* getTitle(BuildingId bid);  // a text key; null for a building without one
double getShare(PlayerBonus bonus);

}  // namespace buildingBonus
