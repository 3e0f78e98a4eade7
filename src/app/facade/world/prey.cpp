#include "app/facade/world/prey.h"

#include <algorithm>
#include <vector>

#include "app/constdef/player/armyDef.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/world/guards.h"

namespace {

// The power of the strongest soldiers, as many as can march together.
double powerOfMarch() {
  const armyCtrl& army = module<armyCtrl>();
  std::vector<Value> ids = army.getArmyIDList().values();
  std::ranges::sort(ids, std::greater(), [](const Value& id) { return armyltCtrl::powerOf(id); });
  double power = 0, room = buildLogic::getExpArmyCount().total;
  for (const Value& id : ids) {
    const double num = std::min(room, army.getArmyCount(id, gArmyOpType::normal));
    power += armyltCtrl::powerOf(id) * num;
    room -= num;
  }
  return power;
}

}  // namespace

int prey::highestLevel() {
  constexpr int kHighest = 30;
  constexpr double kSafe = 2;  // an army this many times as strong as its prey loses few soldiers
  const double own = powerOfMarch();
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
