#include "app/state/city/stuffWorkshopCtrl.h"

#include <algorithm>

#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(stuffWorkshopCtrl);

// How much the building speeds up the making of materials, in per cent.
static double forgeSpeedOf(BuildingId bid) {
  return cityltCtrl::buildLvInfo(bid, playerCity().getBuildMaxLv(bid), "forgeSpeed").num();
}

double stuffWorkshopCtrl::getHaste() const {
  return (forgeSpeedOf(BUILDID::MATERIAL_WORKSHOP) + forgeSpeedOf(BUILDID::BLACK_SMITH)) / 100;
}

double stuffWorkshopCtrl::getDiscount() const {
  constexpr double kFestivalShare = 0.5;
  const int festival = gActivityTimeActivityID::STUFF_WORKSHOP_ACTIVITY;
  return (module<activityShowCtrl>().isActivityOpen(festival) ? kFestivalShare : 1) /
         (1 + getHaste());
}
