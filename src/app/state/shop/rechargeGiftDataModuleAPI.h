// The packs of a new player's first seven days.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/shop/rechargeRequests.h"

class rechargeGiftDataModuleAPI : public rechargeRequests {
 public:
  // The gifts of the seven days are never on sale, since the realm doesn't sell them.
  bool isSevenDaysOpen() const { return false; }
  double get7DLeftTime() const { return 0; }  // seconds

  Request buyRechargeGift(PackId rid) { return rechargeCheckReq(rid); }
};
