// Whether the player may be asked to rate the game.
#pragma once

#include "app/state/base/playerModule.h"

class evaluationCtrl : public PlayerModule {
 public:
  // Once, when he has got somewhere.
  bool getIsPopFrame() const;
  // He was asked.
  void setAsked();
};
