// What the cells of the alliance's buildings have in common.
#pragma once

#include "app/constdef/city/zym_buildDef.h"
#include "engine/text/text.h"

namespace siteCells {

// Asks whether to spend that on the building: {itemid, count} each. `build` runs when the player
// has confirmed it.
void askCost(const std::string& name, const Table& cost, Fn<void()> build);
// "X 396, Y 410", as a link.
void showTile(Text& label, CityTile tile);

}  // namespace siteCells
