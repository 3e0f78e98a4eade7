#include "app/state/world/garrisonPlaces.h"

#include <algorithm>
#include <optional>

#include "app/constdef/constValue.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"

namespace {

// Strongholds tell how many they hold: the higher their level, the more.
std::optional<int> roomOfStronghold(CityTile tile) {
  const auto place = module<realmMap>().at(tile.x, tile.y);
  if (!place || place->objType() != gMapObjTypeDef::mapTypeNeutralBuild) return {};
  return worldMapDefine::getNeutralBuildingMaxTeamCount(place->objId());
}

}  // namespace

int garrisonPlaces::freeAt(CityTile tile) {
  const long long own = module<realmWorld>().own().minfo().aid();
  const std::optional<int> stronghold = roomOfStronghold(tile);
  int places = stronghold.value_or(gConstValue::ALLIANCE_ARMY_PEOPLE_COUNT);
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches) {
    const MarchQueue march = e.value;
    if (!march.isHeadingFor(tile.x, tile.y) || !march.isFromAlliance(own)) continue;
    // Who has taken a stronghold is one of those whom it holds.
    if (march.queueType() == gMapMoveLineServerType::moveLineTypeGuardAllianceBuild ||
        (stronghold && march.isWorking()))
      --places;
  }
  return std::max(places, 0);
}

const char* garrisonPlaces::whyFull(CityTile tile) {
  if (freeAt(tile) > 0) return nullptr;
  return roomOfStronghold(tile) ? "dragonbattle_text_82" : "march_garrison_full";
}
