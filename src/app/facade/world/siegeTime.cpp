#include "app/facade/world/siegeTime.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/allianceWorks/famousCityCtrl.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/kingdomMapUtil.h"

std::optional<double> siegeTimeLeft(const MapObject& place) {
  if (kingdomMapUtil::gSplitId(place.id()).kingdom) {
    const conquestWarCtrl& war = module<conquestWarCtrl>();
    return war.isFoughtIn(place.kingdomId()) ? war.getLeftTime() : 0;
  }
  if (place.objType() == gMapObjTypeDef::mapTypeNeutralBuild) {
    const Value build = place.table["build"];
    return build["state"] == gNeutralBuildState::war
               ? build["stateEndTime"].num() - serviceFunctions::systemTime()
               : 0;
  }
  if (place.objType() != gMapObjTypeDef::mapTypeFamousCity) return {};
  if (!module<famousCityCtrl>().isAtWar()) return 0;
  const auto time =
      module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::FAMOUS_CITY);
  return time ? std::optional(time->getRemainTime()) : std::nullopt;
}
