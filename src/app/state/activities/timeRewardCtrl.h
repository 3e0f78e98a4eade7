// The reward that a ship brings to the dock, or a train to the station, from time to time.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class timeRewardCtrl : public PlayerModule {
 public:
  // {itemID, num}: the reward that is waiting or on its way.
  Table getReward() const;
  bool isReady() const;
  // Claims the reward. The next one is then under way.
  static constexpr Order<void()> receiveReward{"timeRewardCtrl.receiveReward"};
};
