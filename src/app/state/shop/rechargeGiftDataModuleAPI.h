// The packs of a new player's first seven days.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/shop/rechargeRequests.h"

class rechargeGiftDataModuleAPI : public rechargeRequests {
 public:
  // The seven days' gifts, which nobody sells in this realm.
  bool isSevenDaysOpen() const { return false; }
  double get7DLeftTime() const { return 0; }  // seconds

  Request buyRechargeGift(PackId rid) { return rechargeCheckReq(rid); }
};
