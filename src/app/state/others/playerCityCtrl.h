// The cities of other players, which may be visited.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class playerCityCtrl : public PlayerModule {
 public:
  // `request` is {targetKid, targetUid, layoutId}, the last for a layout that the player has saved.
  // Answers with {err}, through tabRequest. So far, only the player's own city can be visited.
  static constexpr Question<void(const Table& request)> visitOther{"playerCityCtrl.visitOther"};
};
