// Gifts that the player gets by luck. Some cost gems, most are free.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class luckyGiftCtrl : public PlayerModule {
 public:
  Table getLuckyGiftData() const;  // [{ID, …}] that wait for the player
  Value getLuckyGiftDataById(PackId id) const;

  // ---- requests, {rid, goods} through tabRequest
  static constexpr Order<void(PackId rid)> sendReceiveReward{"luckyGiftCtrl.sendReceiveReward"};
  static constexpr Order<void(PackId rid, ItemId voucherId)> reqExchangeSparLuckyPackage{
      "luckyGiftCtrl.reqExchangeSparLuckyPackage"};
};
