// The talents that the player has activated for the present battle.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class battleGroundAttrCtrl : public PlayerModule {
 public:
  // The active talents, a list of gPyramidTalent.
  Table getPyramidBattleAttr() const;
  // How many more talents the player may choose in this battle.
  int getChoicesLeft() const;
  // MESSAGE_SERVER_PYRAMIDBATTLE_TALENT_INFO_UPDATE
  static constexpr Order<void(int place)> reqSetBattleGroundAttribute{
      "battleGroundAttrCtrl.reqSetBattleGroundAttribute"};

  // Whether the player's alliance got more cheers than its opponent, which gives it an additional
  // talent.
  bool isCheerWinner() const;
  // What a talent adds in the battle, as a fraction: its first or second value, as `value` says. 0
  // unless the talent is active.
  double getBonus(int place, int value) const;
};
