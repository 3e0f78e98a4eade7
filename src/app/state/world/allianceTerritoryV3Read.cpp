/*
 * Gathers what screens need to know about strongholds from the `neutralBuilding` table and the
 * world map's definitions.
 */
#include "app/state/world/allianceTerritoryV3Read.h"

#include "app/state/base/configTable.h"
#include "app/state/world/worldMapDefine.h"

namespace {

const ConfigTable strongholds("neutralBuilding");

}  // namespace

allianceTerritoryV3Read::Stronghold allianceTerritoryV3Read::getNeutralBuildCfgByBid(SiteId bid) {
  return Table{{"buildLv", worldMapDefine::getNeutralBuildingLv(bid)},
               {"pic", worldMapDefine::getNeutralBuildingModel(bid)}};
}

Table allianceTerritoryV3Read::getNeutralBuildBuffs(SiteId bid) {
  // A copy, so that adding to the bonuses doesn't alter the config row.
  return strongholds.row(bid)["buffs"].table().copy();
}

Table allianceTerritoryV3Read::getNeutralBuildTiles() {
  Table tiles;
  for (const Table::Entry& e : strongholds.rows())
    if (const Value place = e.value["coordinate"]; place.isTable())
      tiles.push(Table{{"x", place[1]}, {"y", place[2]}});
  return tiles;
}
