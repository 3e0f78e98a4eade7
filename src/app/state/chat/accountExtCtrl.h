// What the player's account is besides that of a player.
#pragma once

#include "app/state/base/playerModule.h"

class accountExtCtrl : public PlayerModule {
 public:
  accountExtCtrl();

  bool getIsGM() const { return isGM_; }  // a game master's

 private:
  bool isGM_;
};
