// How many carts the player may still escort with others today.
#pragma once

#include "app/state/base/playerModule.h"

class escortCtrl : public PlayerModule {
 public:
  bool isReachAssistLimit() const;
};
