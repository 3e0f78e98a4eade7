// Rewards a player who takes the kingdom's palace or one of its batteries for their alliance, once
// a week.

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/battles/ownBattles.h"
#include "app/realm/contests/prizes.h"
#include "app/state/base/records.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

constexpr int kSpeedUp = 200105, kStamina = 300402;

std::vector<Prize> prizesOfPlace(const Value& objType) {
  if (objType == gMapObjTypeDef::mapObjTypeCastale)
    return {{gIDDef::GOLD, 200}, {kSpeedUp, 6}, {kStamina, 4}};
  if (objType == gMapObjTypeDef::mapObjTypeBattery) return {{kSpeedUp, 1}, {kStamina, 1}};
  return {};
}

// Ignores places in an enemy's kingdom, which bring points in the war between the kingdoms instead.
const FeatureEntry<OwnBattle> taken({[](const Table& target, const Mail& report) {
  const std::vector<Prize> prizes = prizesOfPlace(target["objType"]);
  const Table data = report.property().data();
  const bool isTaken = data["result"] == 0 && !target.has("kingdomId") &&
                       mailFunctions::getIsPlayerAttack(ownUid(), data["battleInfo"]);
  if (prizes.empty() || !isTaken || !module<realmWorld>().own().minfo().aid()) return;
  Table kingdom = records("kingdomMap");
  Table times = kingdom["royalPrizes"].table();  // when each place last brought prizes
  const double now = serviceFunctions::systemTime(), last = times[target["id"].text()].num();
  if (last > 0 && last <= now && !isNewWeek(last, now)) return;
  times.set(target["id"].text(), now);
  kingdom.set("royalPrizes", times);
  givePrizesOfPlace({{"mapType", target["objType"]}, {"objId", target["objId"]}}, prizes);
}});

}  // namespace
