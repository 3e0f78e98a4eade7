// Rewards for purchases for money, besides the goods.
#pragma once

#include "engine/base/value.h"

namespace rechargeltCtrl {

// [{award = id, count, id, count, …}], for the first purchase of a day.
Table getRechargeDayFirstReward();

}  // namespace rechargeltCtrl
