#include "app/state/world/guards.h"

#include <algorithm>
#include <cmath>

#include "app/constdef/world/mapDef.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/world/worldMapDefine.h"

Table guards::soldiers(int rank, double num, int first, int second) {
  return Table::list({Table{{"id", first + rank}, {"num", std::floor(num * 0.6)}},
                      Table{{"id", second + rank}, {"num", std::floor(num * 0.4)}}});
}

Table guards::ofMonster(int level, bool isBoss) {
  constexpr int kLevelsOfRank = 5, kRecruit = 401;
  const int rank = (level - 1) / kLevelsOfRank;
  // The monsters' strength, counted in recruits. With each rank, soldiers become `kRankStep` times
  // as strong.
  constexpr double kRankStep = 1.26, kMiddle = 3;
  const double recruits = (isBoss ? 3 : 1) * (40 * level + 12 * level * level) *
                          std::pow(kRankStep, (level - kMiddle) / kLevelsOfRank);
  return soldiers(1 + rank,
                  recruits * armyltCtrl::powerOf(kRecruit) / armyltCtrl::powerOf(kRecruit + rank));
}

Table guards::watch(double gunners) { return soldiers(4, 6000 + gunners); }

double guards::countOf(const MapObject& place) {
  double count = 0;
  for (const Value& troop : ofPlace(place).values()) count += troop["num"].num();
  return count;
}

Table guards::ofPlace(const MapObject& place) {
  using namespace gMapObjTypeDef;
  switch (place.objType()) {
    case mapObjTypeNpc:
    case mapObjTypeBoss:
      return ofMonster(std::max(1, place.lv()), place.objType() == mapObjTypeBoss);
    case mapObjTypePlayer:
      return {};
    case mapTypeNeutralBuild: {
      const int level = worldMapDefine::getNeutralBuildingLv(place.objId());
      return soldiers(2 + level, 3000 * level);
    }
    case mapTypeFamousCity:
      return soldiers(5, 9000);
    case mapObjTypeCastale:
      return soldiers(6, 15000);
    default:
      return watch();
  }
}
