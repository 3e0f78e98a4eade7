#include "app/facade/world/prey.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/constdef/world/mapDef.h"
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
  // So much stronger he loses few soldiers, hunt after hunt. A newcomer's first ones set out
  // sooner.
  constexpr double kSafe = 3, kFirst = 1.5;
  const double own = powerOfMarch(armyOpType);
  const auto isBeaten = [own](int level) {
    double its = 0;
    for (const Value& troop : guards::ofMonster(level, false).values())
      its += armyltCtrl::powerOf(troop["id"]) * troop["num"].num();
    return its * (level > 1 ? kSafe : kFirst) <= own;
  };
  int level = 0;
  while (level < kHighest && isBeaten(level + 1)) ++level;
  return level;
}

Table prey::placeUpTo(int level) {
  constexpr double kNear = 15;  // tiles that hardly count
  const CityTile home = playerCity().getCurCityPos();
  Table tile{{"x", 0}, {"y", 0}};
  double best = 0;
  for (const MapObject& thing : module<realmMap>().objects()) {
    if (thing.objType() != gMapObjTypeDef::mapObjTypeNpc || thing.lv() > level) continue;
    const double way = std::hypot(thing.x() - home.x, thing.y() - home.y);
    const double worth = thing.lv() / (kNear + way);
    if (worth <= best || module<kingdomMapCtrl>().hasQueue2MapObj(thing.id())) continue;
    best = worth;
    tile = {{"x", thing.x()}, {"y", thing.y()}};
  }
  return tile;
}
