// The dresses of players' cities, names and marches on the world map.
#pragma once

#include <string_view>

#include "app/constdef/ids.h"
#include "app/state/world/mapPictures.h"

namespace mapDress {

// The dress of a gDressType that a player wears, or nothing.
Value wornBy(PlayerId uid, std::string_view type);

// The picture of a city of that level that wears the dress.
const mapPictures::Picture& castle(DressId dressId, int cityLevel);
// The light around marching troops by its gDressSubType, or null.
const mapPictures::Picture* march(int subType);
// Shows the dress behind a name, or the `usual` frame without a dress. The picture keeps its size.
void showNameplate(Image& plate, DressId dressId, std::string_view usual);

}  // namespace mapDress
