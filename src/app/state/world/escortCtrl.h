// The daily limit of carts that the player can escort with others.
#pragma once

#include "app/state/base/playerModule.h"

class escortCtrl : public PlayerModule {
 public:
  bool isReachAssistLimit() const;
};
