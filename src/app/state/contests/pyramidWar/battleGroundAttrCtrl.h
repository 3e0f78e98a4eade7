// The talents that the player has activated for the battle in which he fights.
#pragma once

#include "app/state/base/playerModule.h"

class battleGroundAttrCtrl : public PlayerModule {
 public:
  // Each a gPyramidTalent.
  Table getPyramidBattleAttr() const;
  // How many he may still choose in this battle.
  int getChoicesLeft() const;
  // MESSAGE_SERVER_PYRAMIDBATTLE_TALENT_INFO_UPDATE
  Request reqSetBattleGroundAttribute(int place);

  // Whether the player's alliance has cheered the most, and so has one talent more than others.
  bool isCheerWinner() const;
  // What a talent adds in the battle, a share: its first or its second value, 0 unless it is
  // active.
  double getBonus(int place, int value) const;
};
