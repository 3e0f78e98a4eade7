// Strongholds, the palace with its batteries, and famous cities: armies fight for them, and whoever
// wins stays to hold the place for his alliance.
#include "app/constdef/world/mapDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/battles/marchFights.h"
#include "app/realm/battles/ownBattles.h"
#include "app/realm/world/marchEnd.h"
#include "app/realm/world/marches.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/contests/placeNames.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/allianceTerritoryV3Read.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapMoveLineServerType;
using namespace gMapObjTypeDef;

namespace {

Fighter guardsOf(const MapObject& place) {
  const auto soldiers = [&place] {
    switch (place.objType()) {
      case mapTypeNeutralBuild: {
        const int level = worldMapDefine::getNeutralBuildingLv(place.objId());
        return marchFights::soldiers(2 + level, 3000 * level);
      }
      case mapTypeFamousCity:
        return marchFights::soldiers(5, 9000);
      case mapObjTypeCastale:
        return marchFights::soldiers(6, 15000);
      default:
        return marchFights::soldiers(4, 6000);
    }
  };
  return Table{
      {"info", Table{{"nickName", placeName(place.objType(), place.objId(), place.subMapType())},
                     {"picture", "junshitandingbao_touxibudui.png"}}},
      {"armies", soldiers()}};
}

// Strongholds can be taken only while they are at war.
bool isOpen(const MapObject& place) {
  return place.objType() != mapTypeNeutralBuild ||
         place.table["build"]["state"] == gNeutralBuildState::war;
}

// The player's alliance takes a place.
void take(const MapObject& place, long long aid) {
  for (const Value& row : records("mapObjects")["objects"].table().values())
    if (row["x"] == place.x() && row["y"] == place.y()) row.table().set("aid", aid);
  module<realmMap>().load();
  Table bonuses = records("allianceWarehouse")["income"]["buffs"].table();
  if (place.objType() == mapTypeNeutralBuild)
    for (const Table::Entry& e : allianceTerritoryV3Read::getNeutralBuildBuffs(place.objId()))
      bonuses.set(e.key, bonuses[e.key].num() + e.value.num());
  MapObject taken = place.table.copy();
  taken.aid(aid);
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY", {{"data", Table::list({taken})}});
}

bool isWon(const List<MarchQueue>& attackers, const MapObject& place) {
  const FoughtBattle battle = marchFights::fight(attackers, guardsOf(place));
  const Mail report = module<mailMgr>().getMails()[module<mailMgr>().getMails().size()];
  for (const OwnBattle* listener : FeatureEntry<OwnBattle>::all())
    listener->fought(attackers[1].to(), report);
  return battle.isAttackWin();
}

// Only the player's own battles are fought out. Who can't stay goes home.
void besiege(MarchQueue march) {
  const List<MarchQueue> all = module<KingdomMapCell>().getMassQueuesAttackQueues(march);
  const auto place = module<realmMap>().object(march.to()["id"]);
  const auto lord = module<realmWorld>().lord(march.uid());
  if (!marchFights::ownAmong(all) || !lord) return;
  const long long aid = lord->minfo().aid();
  if (place && aid && place->aid() == aid) return;
  if (!place || !isOpen(*place) || !isWon(all, *place) || !aid)
    return marches::turnBack(march, march.statusEndTime());
  take(*place, aid);
  for (const MarchQueue& one : all)
    if (one.totalNum() < 1) marches::turnBack(one, march.statusEndTime());
}

const FeatureEntry<MarchEnd> palace({moveLineTypeOccupy, &besiege});
const FeatureEntry<MarchEnd> palaceTogether({moveLineTypeOccupyMass, &besiege});
const FeatureEntry<MarchEnd> stronghold({moveLineTypeAtkNeutralBuild, &besiege});
const FeatureEntry<MarchEnd> strongholdTogether({moveLineTypeMassNeutralBuild, &besiege});
const FeatureEntry<MarchEnd> city({moveLineTypeAttackFamousCity, &besiege});
const FeatureEntry<MarchEnd> cityTogether({moveLineTypeMassFamousCity, &besiege});

}  // namespace
