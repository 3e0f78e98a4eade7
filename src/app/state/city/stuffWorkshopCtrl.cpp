#include "app/state/city/stuffWorkshopCtrl.h"

#include "app/constdef/activityDef.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(stuffWorkshopCtrl);

double stuffWorkshopCtrl::getDiscount() const {
  constexpr double kFestivalShare = 0.5;
  const int festival = gActivityTimeActivityID::STUFF_WORKSHOP_ACTIVITY;
  return module<activityShowCtrl>().isActivityOpen(festival) ? kFestivalShare : 1;
}

Request stuffWorkshopCtrl::sendRefresh() { return ask("stuffWorkshopCtrl.sendRefresh"); }

Request stuffWorkshopCtrl::sendRefinery(int mid, int place) {
  return ask("stuffWorkshopCtrl.sendRefinery", {mid, place});
}

Request stuffWorkshopCtrl::sendOpenPos(int position) {
  return ask("stuffWorkshopCtrl.sendOpenPos", {position});
}

Request stuffWorkshopCtrl::sendGetStuff() { return ask("stuffWorkshopCtrl.sendGetStuff"); }

Request stuffWorkshopCtrl::sendCancelRefinery(int position, int mid) {
  return ask("stuffWorkshopCtrl.sendCancelRefinery", {position, mid});
}
