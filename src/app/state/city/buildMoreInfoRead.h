// What a building gives at each level, what the next level adds, and what it unlocks.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace buildMoreInfoRead {

// What a later level unlocks: a building for the castle, a technology for the college, a troop for
// other buildings.
struct Unlocked {
  Value id;
  int level = 0;
};
std::optional<Unlocked> getNextUnlockedInfo(BuildingId bid, int level);
// [{title, value, plusValue}]: what the next level raises.
Table getUpgradeInfoData(BuildingId bid, PlotId iid);
// [{title, value, plusValue}]: what the building gives now. Where `moreInfoType` is 4, the title is
// a resource's id.
Table getInfoData(BuildingId bid, PlotId iid);
// The table of all levels: rows of cells {text, kind}, the titles first.
Table getMoreInfoData(BuildingId bid);

}  // namespace buildMoreInfoRead
