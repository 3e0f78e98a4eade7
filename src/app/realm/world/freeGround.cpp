#include "app/realm/world/freeGround.h"

#include <algorithm>

#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/world/kingdomGround.h"
#include "app/state/world/mapObjectSize.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/system/digest.h"

bool freeGround::isFree(CityTile tile, int size, const std::vector<MapObject>& objects) {
  if (std::min(tile.x, tile.y) < 1 || std::max(tile.x, tile.y) + size > gMapMaxCoordinate ||
      !kingdomGround::isDry(kingdomGround::own(), tile, size))
    return false;
  return std::ranges::none_of(objects, [=](const MapObject& object) {
    const int its = sizeOf(object);
    return object.x() < tile.x + size && tile.x < object.x() + its && object.y() < tile.y + size &&
           tile.y < object.y() + its;
  });
}

std::optional<CityTile> freeGround::near(CityTile place, int size, int farthest) {
  constexpr int kTries = 60;
  const std::vector<MapObject> objects = module<realmMap>().objects();
  for (int i = 0; i < kTries; ++i) {
    const CityTile tile{place.x + int(Random::whole(-farthest, farthest)),
                        place.y + int(Random::whole(-farthest, farthest))};
    if (isFree(tile, size, objects)) return tile;
  }
  return {};
}

std::optional<CityTile> freeGround::nearPalace(int size) {
  if (worldMapDefine::isInWar()) return {};  // the map doesn't know where the player's city is
  const auto palace = module<allianceTerritoryAPI>().getAlliancePlacePos();
  return palace ? near(*palace, size) : std::nullopt;
}
