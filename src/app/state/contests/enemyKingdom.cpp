// The map of the kingdom that the player's kingdom is at war with: the palace and the strongholds,
// at the same places as in the player's kingdom, and around them cities of the enemy's best
// alliances.
#include <cmath>
#include <vector>

#include "app/common/tables/featureEntry.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/state/base/records.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/kingdomGround.h"
#include "app/state/world/realmMap.h"

namespace {

// The id of an alliance in `realmWorld` that comes from `kingdom`; 0 if there is none.
long long holderIn(int kingdom) {
  for (const Alliance& alliance : module<realmWorld>().alliances())
    if (alliance.property().sourceKid() == kingdom) return alliance.property().aid();
  return 0;
}

std::vector<MapObject> placesIn(int kingdom) {
  using namespace gMapObjTypeDef;
  const Table map = records("mapObjects"), taken = map["farHolders"].table();
  const long long holder = holderIn(kingdom);
  std::vector<MapObject> places;
  for (const Value& row : map["objects"].table().values()) {
    const int type = row["type"].integer();
    if (type != mapObjTypeCastale && type != mapObjTypeBattery && type != mapTypeNeutralBuild)
      continue;
    MapObject place = mapObject(kingdom,
                                {row["x"].integer(), row["y"].integer(), type,
                                 row["subType"].integer(), as<long long>(row["objId"]), kingdom},
                                row["lv"].integer(1), 0, holder);
    if (const Value aid = taken[place.id()]; !aid.isNothing()) place.aid(as<long long>(aid));
    places.push_back(place);
  }
  return places;
}

// The players whose cities are on the map: a few of each alliance, the strongest first. Alliances
// in `realmWorld` are left out, since their cities are on the map of the player's kingdom.
std::vector<Member> lordsOf(int kingdom) {
  constexpr int kPlaces[] = {0, 11, 22};  // positions among an alliance's fighters
  std::vector<std::vector<Member>> alliances;
  for (const WarTeam& team : module<pyramidTeams>().all())
    if (team.kid == kingdom && !module<realmWorld>().alliance(team.aid))
      alliances.push_back(team.farFighters(kPlaces[2] + 1));
  std::vector<Member> lords;
  for (const int place : kPlaces)
    for (const std::vector<Member>& fighters : alliances)
      if (place < int(fighters.size())) lords.push_back(fighters[std::size_t(place)]);
  return lords;
}

bool isFree(CityTile tile, const std::vector<MapObject>& places) {
  constexpr double kApart = 10;
  for (const MapObject& place : places)
    if (std::hypot(place.x() - tile.x, place.y() - tile.y) < kApart) return false;
  return kingdomGround::isDry(kingdomGround::own(), tile, gCitySize);
}

// The palace, the strongholds and the cities. The cities lie along a spiral, evenly spread.
std::vector<MapObject> objectsIn(int kingdom) {
  constexpr double kTurn = 2.4, kRoom = 5, kMiddle = gMapMaxCoordinate / 2;
  if (module<conquestWarCtrl>().matchKid() != kingdom) return {};
  const std::vector<MapObject> places = placesIn(kingdom);
  std::vector<MapObject> all = places;
  int step = 0;
  for (const Member& lord : lordsOf(kingdom)) {
    CityTile tile;
    do {
      ++step;
      const double far = kRoom * std::sqrt(step);
      tile = {int(kMiddle + far * std::cos(step * kTurn)),
              int(kMiddle + far * std::sin(step * kTurn))};
    } while (!isFree(tile, places));
    const long long uid = lord.minfo().uid();
    all.push_back(mapObject(kingdom,
                            {tile.x, tile.y, gMapObjTypeDef::mapObjTypePlayer, 0, uid, kingdom},
                            lord.uinfo().cityLevel(), uid, lord.minfo().aid()));
  }
  return all;
}
const FeatureEntry<FarKingdom> enemy({&objectsIn});

}  // namespace
