// What the player's account is besides that of a player.
#pragma once

#include "app/state/base/playerModule.h"

class accountExtCtrl : public PlayerModule {
 public:
  bool getIsGM() const;  // a game master's
};
