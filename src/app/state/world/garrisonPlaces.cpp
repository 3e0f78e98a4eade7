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

// How many armies a stronghold holds, which depends on its level; nothing for other places.
std::optional<int> roomOfStronghold(const Value& id) {
  const auto place = module<realmMap>().object(id);
  if (!place || place->objType() != gMapObjTypeDef::mapTypeNeutralBuild) return {};
  return worldMapDefine::getNeutralBuildingMaxTeamCount(place->objId());
}

}  // namespace

int garrisonPlaces::freeAt(const Value& placeId) {
  const long long own = module<realmWorld>().own().minfo().aid();
  const std::optional<int> stronghold = roomOfStronghold(placeId);
  int places = stronghold.value_or(gConstValue::ALLIANCE_ARMY_PEOPLE_COUNT);
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches) {
    const MarchQueue march = e.value;
    if (march.isReturning() || march.getToId() != placeId || !march.isFromAlliance(own)) continue;
    // The army that captured a stronghold takes up one of its places.
    if (march.queueType() == gMapMoveLineServerType::moveLineTypeGuardAllianceBuild ||
        (stronghold && march.isWorking()))
      --places;
  }
  return std::max(places, 0);
}

const char* garrisonPlaces::whyFull(const Value& placeId) {
  return roomOfStronghold(placeId) && !freeAt(placeId) ? "dragonbattle_text_82" : nullptr;
}
