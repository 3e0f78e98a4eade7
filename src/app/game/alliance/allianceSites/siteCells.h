// Functions shared by the cells of the alliance's mines and rose gardens.
#pragma once

#include "app/constdef/tile.h"
#include "engine/text/text.h"

namespace siteCells {

// Shows the tile as a link: "X 396, Y 410".
void showTile(Text& label, CityTile tile);

}  // namespace siteCells
