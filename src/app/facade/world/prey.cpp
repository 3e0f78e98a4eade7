#include "app/facade/world/prey.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/constdef/world/mapDef.h"
#include "app/facade/world/nearestTile.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/world/guards.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"

namespace {

// Of the strongest, as many as march together.
double powerOfMarch(int armyOpType) {
  const armyCtrl& army = module<armyCtrl>();
  std::vector<Value> ids = army.getArmyIDList().values();
  std::ranges::sort(ids, std::greater(), [](const Value& id) { return armyltCtrl::powerOf(id); });
  double power = 0, room = buildLogic::getExpArmyCount().total;
  for (const Value& id : ids) {
    const double num = std::min(room, army.getArmyCount(id, armyOpType));
    power += armyltCtrl::powerOf(id) * num;
    room -= num;
  }
  return power;
}

}  // namespace

int prey::highestLevel(int armyOpType) {
  constexpr int kHighest = 30;
  constexpr double kSafe = 1.5;
  const double own = powerOfMarch(armyOpType);
  const auto isBeaten = [own](int level) {
    double its = 0;
    for (const Value& troop : guards::ofMonster(level, false).values())
      its += armyltCtrl::powerOf(troop["id"]) * troop["num"].num();
    return its * kSafe <= own;
  };
  int level = 0;
  while (level < kHighest && isBeaten(level + 1)) ++level;
  return level;
}

Table prey::placeUpTo(int level) {
  constexpr double kNear = 15;
  const CityTile home = playerCity().getCurCityPos();
  int highest = 0;
  std::vector<MapObject> prey = module<realmMap>().objects();
  std::erase_if(prey, [&](const MapObject& thing) {
    return thing.objType() != gMapObjTypeDef::mapObjTypeNpc || thing.lv() > level ||
           module<kingdomMapCtrl>().hasQueue2MapObj(thing.id());
  });
  for (const MapObject& thing : prey)
    if (std::hypot(thing.x() - home.x, thing.y() - home.y) <= kNear)
      highest = std::max(highest, int(thing.lv()));
  Table tiles;
  for (const MapObject& thing : prey)
    if (!highest || thing.lv() == highest) tiles.push(Table{{"x", thing.x()}, {"y", thing.y()}});
  return nearestTile(tiles);
}
