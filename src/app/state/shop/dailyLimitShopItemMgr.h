// How many of the limited goods the player has bought since the counts last began anew.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

class dailyLimitShopItemMgr : public PlayerModule {
 public:
  double getBuyCount(ShopItemId shopItemID) const;
  double getResetTime() const;  // server time at which all counts begin anew
};
