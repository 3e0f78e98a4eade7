// The famous cities that the player's alliance holds.
#pragma once

#include "app/state/base/playerModule.h"

class famousCityCtrl : public PlayerModule {
 public:
  Table getInfo() const { return state_; }  // as the server tells it
  // Whether the player may fill their posts.
  bool canAppoint() const { return state_["canAppoint"].isTrue(); }

 private:
  Table state_ = realm("famousCities");
};
