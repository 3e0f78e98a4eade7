// The event in which an alliance stands against waves of attackers.
#pragma once

#include "app/state/playerModule.h"

class romeActivityCtrl : public PlayerModule {
 public:
  // Whether the player's alliance has begun it.
  bool isOpenAllianceRomeActivity() const { return state_["isAllianceOpen"].isTrue(); }

 private:
  Table state_ = realm("romeActivity");
};
