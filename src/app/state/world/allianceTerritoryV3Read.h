// How the strongholds of the map look.
#pragma once

#include <string>

#include "engine/base/record.h"

namespace allianceTerritoryV3Read {

struct Stronghold : Record {
  RECORD(Stronghold)
  FIELD(int, buildLv)
  FIELD(std::string, pic)  // a sprite frame
};
Stronghold getNeutralBuildCfgByBid(const Value& bid);
// Where strongholds stand on the whole map: {x, y} each.
Table getNeutralBuildTiles();

}  // namespace allianceTerritoryV3Read
