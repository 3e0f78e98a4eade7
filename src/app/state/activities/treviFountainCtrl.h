// The wishing fountain: what a wish brings, and how many are free today.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class treviFountainCtrl : public PlayerModule {
 public:
  static int building();  // id of the well, or of the fountain in the second edition
  // {multipleResource = {otherTotal, actTotal, resTotal, gold} by the resource's id as text,
  // multipleTimes = free wishes}. A wish brings `resTotal`: the usual amount, `otherTotal`, and the
  // festival's bonus, `actTotal`. It costs `gold`.
  Table getTreviFountainData() const;
  double getTodayAllFindRewardCount() const;  // how many wishes were made today

  // Makes a wish. Answered by MESSAGE_TREVIFOUNTAIN_MULTIPLE_SUCCESS {data = {must, drop} | err,
  // resourceType}: `must` is the factor by which luck multiplied the amount, `drop` has additional
  // items {id, num}. MESSAGE_TREVIFOUNTAIN_REFRESH_MULTIPLE follows.
  static constexpr Order<void(ResourceId resourceId, ShownGold gold)> multiple{
      "treviFountainCtrl.multiple"};
  // Plays a prank on the city of lord `uid`: for an hour the map shows a tent in its place.
  static constexpr Order<void(PlayerId uid)> sendWitchAttackCity{
      "treviFountainCtrl.sendWitchAttackCity"};
  bool isBewitched(long long uid) const;

  struct Today {
    double free = 0, paid = 0, wishes = 0;
    double ofCoins = 0;  // free wishes from coins, which don't expire with the day
  };
  Today getToday() const;
};
