// Special roles of the player's account.
#pragma once

#include "app/state/base/playerModule.h"

class accountExtCtrl : public PlayerModule {
 public:
  bool getIsGM() const;  // whether the account is a game master's
};
