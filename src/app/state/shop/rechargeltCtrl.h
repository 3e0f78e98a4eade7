// Rewards that players get for spending money, besides the goods that they buy.
#pragma once

#include "engine/base/value.h"

namespace rechargeltCtrl {

// [{award = id, count, id, count, …}], for the first purchase of a day.
Table getRechargeDayFirstReward();

}  // namespace rechargeltCtrl
