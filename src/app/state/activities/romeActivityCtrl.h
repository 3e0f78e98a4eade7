// The event in which an alliance stands against waves of attackers.
#pragma once

#include "app/state/base/playerModule.h"

class romeActivityCtrl : public PlayerModule {
 public:
  Table getInfo() const { return state_; }  // as the server tells it
  // Whether the player's alliance has begun it.
  bool isOpenAllianceRomeActivity() const { return state_["isAllianceOpen"].isTrue(); }

 private:
  Table state_ = realm("romeActivity");
};
