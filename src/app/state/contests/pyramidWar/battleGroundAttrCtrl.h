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
  // What the gPyramidTalent `place` adds in the battle, as a fraction; 0 unless the talent is
  // active. Some talents have two values: `value`, 1 or 2, says which of them to return.
  double getBonus(int place, int value) const;
};
