// The wishing fountain: what a wish brings, and how many are free today.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class treviFountainCtrl : public PlayerModule {
 public:
  static int building();  // the well, or the second edition's fountain
  // {multipleResource = {otherTotal, actTotal, resTotal, gold} by the resource's id as text,
  // multipleTimes = free wishes}. `otherTotal` is what the well holds, `actTotal` what the festival
  // adds, `resTotal` what a wish brings; `gold` its price.
  Table getTreviFountainData() const;
  double getTodayAllFindRewardCount() const;  // wishes today

  // MESSAGE_TREVIFOUNTAIN_MULTIPLE_SUCCESS {data = {must, drop} | err, resourceType}: `must` is how
  // many times the amount was won, `drop` holds additional items {id, num}. Then
  // MESSAGE_TREVIFOUNTAIN_REFRESH_MULTIPLE.
  static constexpr Order<void(ResourceId resourceId, ShownGold gold)> multiple{
      "treviFountainCtrl.multiple"};
  // Plays a prank on that lord's city: for an hour the map shows a tent in its place.
  static constexpr Order<void(PlayerId uid)> sendWitchAttackCity{
      "treviFountainCtrl.sendWitchAttackCity"};
  bool isBewitched(long long uid) const;

  struct Today {
    double free = 0, paid = 0, wishes = 0;
    double ofCoins =
        0;  // free wishes that came from coins: they don't end with the day, and are used last
  };
  Today getToday() const;
};
