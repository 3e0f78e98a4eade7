// Things that move the player's city on the map.

#include <algorithm>
#include <optional>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/errDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/world/marches.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/world/kingdomGround.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/system/digest.h"

namespace {

constexpr int kTries = 60, kFarthest = 8;

bool isFree(CityTile tile) {
  if (std::min(tile.x, tile.y) < 1 || std::max(tile.x, tile.y) + gCitySize > gMapMaxCoordinate ||
      !kingdomGround::isDry(kingdomGround::own(), tile, gCitySize))
    return false;
  for (const MapObject& object : module<realmMap>().objects()) {
    const int size = serviceFunctions::getMapObjSizeByMapType(object.objType());
    if (object.x() < tile.x + gCitySize && tile.x < object.x() + size &&
        object.y() < tile.y + gCitySize && tile.y < object.y() + size)
      return false;
  }
  return true;
}

std::optional<CityTile> freeNear(CityTile place) {
  for (int i = 0; i < kTries; ++i) {
    const CityTile tile{place.x + int(Random::whole(-kFarthest, kFarthest)),
                        place.y + int(Random::whole(-kFarthest, kFarthest))};
    if (isFree(tile)) return tile;
  }
  return {};
}

// Nobody's soldiers may lose their way home.
std::string_view moveTo(std::optional<CityTile> tile) {
  if (worldMapDefine::isInWar()) return gErrDef::Err_CONDITION_NOT_REACH;
  if (module<KingdomMapCell>().ownMarches().size()) return "train_promote_recall";
  if (!tile || !isFree(*tile)) return "map_taken";
  marches::turnBackFrom(playerCity().getCurCityPos(), serviceFunctions::systemTime());
  playerCity().updateCityPos(*tile);
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE");
  push("MESSAGE_LORDINFO_UPDATE_BASE");
  return gErrDef::Err_None;
}

// Beside some field, where there is land around.
std::string_view moveAnywhere(const Value&, double, const Value&) {
  std::vector<MapObject> fields = module<realmMap>().objects();
  std::erase_if(fields, [](const MapObject& object) {
    return object.objType() != gMapObjTypeDef::mapObjTypeResource;
  });
  if (fields.empty()) return gErrDef::Err_CONDITION_NOT_REACH;
  const MapObject field = fields[std::size_t(Random::whole(0, (long long)fields.size() - 1))];
  return moveTo(freeNear({field.x(), field.y()}));
}

// To the chosen tile, or close to the alliance.
std::string_view moveByChoice(const Value&, double, const Value& tile) {
  if (tile.isTable()) return moveTo(CityTile{tile["x"].integer(), tile["y"].integer()});
  const auto palace = module<allianceTerritoryAPI>().getAlliancePlacePos();
  return palace ? moveTo(freeNear(*palace)) : "common_text_3065";
}

const FeatureEntry<ItemEffect> random({gItemEffectDef::RANDOM_MOVE_CITY, &moveAnywhere});
const FeatureEntry<ItemEffect> chosen({gItemEffectDef::HIGH_MOVE_CITY, &moveByChoice});

}  // namespace
