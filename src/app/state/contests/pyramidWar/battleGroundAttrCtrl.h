// The talents that the player has activated for the battle in which he fights.
#pragma once

#include "app/state/base/playerModule.h"

// Their places in pyramidWarltCtrl::getPyramidWarTalentData.
namespace gPyramidTalent {
inline constexpr int CHEERS = 1, MARCH = 2, ATTACK = 3, HEALING = 4, WALLS = 5, BUILDINGS = 6;
}  // namespace gPyramidTalent

class battleGroundAttrCtrl : public PlayerModule {
 public:
  // Their places.
  Table getPyramidBattleAttr() const;
  // MESSAGE_SERVER_PYRAMIDBATTLE_TALENT_INFO_UPDATE
  Request reqSetBattleGroundAttribute(int place);

  // Whether the player's alliance has cheered the most, and so has one talent more than others.
  bool isCheerWinner() const;
  // What a talent adds in the battle, a share: its first or its second value, 0 unless it is
  // active.
  double getBonus(int place, int value) const;
};
