// What each alliance owns, while the player is in another one.
#pragma once

#include "app/state/base/playerModule.h"

class allianceEstates : public PlayerModule {
 public:
  // The player leaves that alliance.
  void keep(long long aid);
  // He has entered that one.
  void bringOut(long long aid);

 private:
  Table kept_;  // by alliance, in the order of the controllers
};
