#include "app/state/world/allianceTerritoryV3Read.h"

#include "app/state/world/worldMapDefine.h"

allianceTerritoryV3Read::Stronghold allianceTerritoryV3Read::getNeutralBuildCfgByBid(
    const Value& bid) {
  return Table{{"buildLv", worldMapDefine::getNeutralBuildingLv(bid)},
               {"pic", worldMapDefine::getNeutralBuildingModel(bid)}};
}
