// The rewards for counter-attacks.
#pragma once

#include "engine/base/record.h"

namespace allianceCounterAttackltCtrl {

struct Rewards : Record {
  RECORD(Rewards)
  FIELD(double, goldRewards)
};
Rewards getRewardsData(double goal);

}  // namespace allianceCounterAttackltCtrl
