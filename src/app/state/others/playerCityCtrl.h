// The cities of other players, which may be visited.
#pragma once

#include "app/state/base/playerModule.h"

class playerCityCtrl : public PlayerModule {
 public:
  // {targetKid, targetUid, layoutId}, the last for a layout that the player has saved. Answers with
  // {err}, through tabRequest. Only the own city is open to visitors yet.
  Request visitOther(const Table& request);
};
