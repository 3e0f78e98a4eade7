// Puts the player's alliance into a battle of the pyramid war, and the player on its battlefield.
#pragma once

#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"

// Begins a battle of the regular season, or of that round of the playoffs.
inline void beginPyramidBattle(int playoff = 0) {
  pyramidWarCtrl& war = module<pyramidWarCtrl>();
  if (playoff)
    war.setPlayoffs(gPostSeasonState::WAIT_APPLY_NEXT, gPostSeasonAllianceState::RUNNING, playoff);
  else
    war.setState(gRegularSeasonState::WAIT_APPLY_NEXT, gRegularSeasonAllianceState::RUNNING);
}

inline void enterPyramidBattle(int playoff = 0) {
  beginPyramidBattle(playoff);
  module<pyramidWarCtrl>().pyramidwarEnterReq(playoff != 0);
}
