// Whether the player may be asked to rate the game.
#pragma once

#include "app/state/base/playerModule.h"

class evaluationCtrl : public PlayerModule {
 public:
  // True on a phone once the castle has been upgraded to `kCastleLv` or higher during this session,
  // until the player has been asked.
  bool getIsPopFrame();
  // Call when the player has been asked.
  void setAsked();

 private:
  int firstCastleLv_ = 0;  // the castle's level at the session's first `getIsPopFrame`
};
