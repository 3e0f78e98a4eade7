// Gifts that luck brings: some cost gems, most nothing.
#pragma once

#include "app/state/base/playerModule.h"

class luckyGiftCtrl : public PlayerModule {
 public:
  Table getLuckyGiftData() const;  // [{ID, …}] that wait for the player
  Value getLuckyGiftDataById(const Value& id) const;

  // ---- requests, {rid, goods} through tabRequest
  Request sendReceiveReward(const Value& rid);
  Request reqExchangeSparLuckyPackage(const Value& rid, const Value& voucherId);
};
