// Whether the player may be asked to rate the game.
#pragma once

#include "app/state/base/playerModule.h"

class evaluationCtrl : public PlayerModule {
 public:
  // Once, on a phone, when his castle has grown while he played.
  bool getIsPopFrame();
  // He was asked.
  void setAsked();

 private:
  int firstCastleLv_ = 0;  // when he came
};
