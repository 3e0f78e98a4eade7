#include "app/state/overall/siegeTime.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/allianceWorks/famousCityCtrl.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/kingdomMapUtil.h"

using namespace gMapObjTypeDef;

bool isSiegeTime(const MapObject& place, double time) {
  if (kingdomMapUtil::gSplitId(place.id()).kingdom)
    return module<conquestWarCtrl>().isFoughtIn(place.kingdomId());
  const Value build = place.table["build"];
  if (place.objType() == mapTypeNeutralBuild)
    return build["state"] == gNeutralBuildState::war && build["stateEndTime"].num() >= time;
  return place.objType() != mapTypeFamousCity || module<famousCityCtrl>().isAtWar();
}

std::optional<double> siegeTimeLeft(const MapObject& place) {
  const double now = serviceFunctions::systemTime();
  if (!isSiegeTime(place, now)) return 0;
  if (kingdomMapUtil::gSplitId(place.id()).kingdom) return module<conquestWarCtrl>().getLeftTime();
  if (place.objType() == mapTypeNeutralBuild)
    return place.table["build"]["stateEndTime"].num() - now;
  if (place.objType() != mapTypeFamousCity) return {};
  const auto time =
      module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::FAMOUS_CITY);
  return time ? std::optional(time->getRemainTime()) : std::nullopt;
}
