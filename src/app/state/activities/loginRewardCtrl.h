// The reward for coming back each day.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

namespace EnumReceive {
inline constexpr int hadReceive = 1, notReceive = 2;
}

class loginRewardCtrl : public PlayerModule {
 public:
  // {isReceive: an EnumReceive, sequence: days in a row}
  Table getLoginRewardData() const;
  // MESSAGE_DAILYLOGIN_RECEIVEREWARD_SUCCESS
  static constexpr Order<void()> receiveReward{"loginRewardCtrl.receiveReward"};
};

namespace loginreward {
// The rewards of each day: [{reward = [id, count, id, count, …]}].
Table rows();
}  // namespace loginreward
