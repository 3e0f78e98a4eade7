// How many of the limited goods the player has bought since the last reset.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

class dailyLimitShopItemMgr : public PlayerModule {
 public:
  double getBuyCount(ShopItemId shopItemID) const;
  double getResetTime() const;  // server time of the next reset
};
