// The second edition tells neither places nor camps in the player's own line.
#include "app/game/wars/pyramidWar/pyramidBattleFieldIntegral.h"

class zym_pyramidBattleFieldIntegral : public pyramidBattleFieldIntegral {
 protected:
  void showMyRank(int, int) override {}
};

VIEW_OVERLAY(pyramidBattleFieldIntegral);
