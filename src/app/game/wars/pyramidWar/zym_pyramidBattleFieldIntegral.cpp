// The second edition shows neither rank nor camp in the player's own row.
#include "app/game/wars/pyramidWar/pyramidBattleFieldIntegral.h"

class zym_pyramidBattleFieldIntegral : public pyramidBattleFieldIntegral {
 protected:
  void showMyRank(int, int) override {}
};

VIEW_OVERLAY(pyramidBattleFieldIntegral);
