// What the cells of the alliance's buildings have in common.
#pragma once

#include "app/constdef/city/zym_buildDef.h"
#include "engine/text/text.h"

namespace siteCells {

// "X 396, Y 410", as a link.
void showTile(Text& label, CityTile tile);

}  // namespace siteCells
