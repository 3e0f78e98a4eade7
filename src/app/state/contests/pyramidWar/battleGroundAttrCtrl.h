// The talents that the player has activated for the battle in which he fights.
#pragma once

#include "app/state/base/playerModule.h"

class battleGroundAttrCtrl : public PlayerModule {
 public:
  // Their places in pyramidWarltCtrl::getPyramidWarTalentData, from 1.
  Table getPyramidBattleAttr() const;
  // MESSAGE_SERVER_PYRAMIDBATTLE_TALENT_INFO_UPDATE
  Request reqSetBattleGroundAttribute(int place);

  // Whether the player's alliance has cheered the most, and so has one talent more than others.
  bool isCheerWinner() const;
};
