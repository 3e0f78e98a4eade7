// The strongholds of the map: how they look, what they give, and where they stand.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

namespace allianceTerritoryV3Read {

struct Stronghold : Record {
  RECORD(Stronghold)
  FIELD(int, buildLv)
  FIELD(std::string, pic)  // a sprite frame
};
Stronghold getNeutralBuildCfgByBid(SiteId bid);
// The bonuses that a stronghold gives to the alliance that holds it, by attribute.
Table getNeutralBuildBuffs(SiteId bid);
// Where strongholds stand on the whole map: {x, y} each.
Table getNeutralBuildTiles();

}  // namespace allianceTerritoryV3Read
