// The throne of the player's kingdom.
#pragma once

#include "app/state/base/playerModule.h"

class KWKingdomCtrl : public PlayerModule {
 public:
  Table getInfo() const { return state_; }  // as the server tells it
  // Whether the player holds the throne until he has named a king.
  bool isProxyKing() const { return state_["isProxyKing"].isTrue(); }

 private:
  Table state_ = realm("kingdom");
};
