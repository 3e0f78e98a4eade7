// What the player has bought for money, and the store for players who spend much.
#pragma once

#include "app/state/base/playerModule.h"

class premiumStoreCtrl : public PlayerModule {
 public:
  double getDollor() const;  // total of all purchases, in dollars
  bool getShowEnter() const;
};
