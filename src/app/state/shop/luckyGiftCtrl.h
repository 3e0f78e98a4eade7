// Gifts that the player gets by luck. Some cost gems, most are free.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class luckyGiftCtrl : public PlayerModule {
 public:
  Table getLuckyGiftData() const;  // the gifts that wait for the player: [{ID, …}]
  Value getLuckyGiftDataById(PackId id) const;

  // ---- requests; `tabRequest` returns their answer, {rid, goods}
  static constexpr Order<void(PackId rid)> sendReceiveReward{"luckyGiftCtrl.sendReceiveReward"};
  static constexpr Order<void(PackId rid, ItemId voucherId)> reqExchangeSparLuckyPackage{
      "luckyGiftCtrl.reqExchangeSparLuckyPackage"};
};
