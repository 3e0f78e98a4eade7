// The lucky gifts. They are free unless the configuration gives them a price in gems.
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
