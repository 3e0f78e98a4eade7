// How many carts the player may still escort with others today.
#pragma once

#include "app/state/base/playerModule.h"

class escortCtrl : public PlayerModule {
 public:
  escortCtrl();
  bool isReachAssistLimit() const;
  void addAssist();

 private:
  Table state_ = realm("escort");
};
