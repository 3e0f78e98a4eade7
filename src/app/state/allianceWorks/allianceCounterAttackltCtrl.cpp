#include "app/state/allianceWorks/allianceCounterAttackltCtrl.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable rewards("counterAttackReward");

}  // namespace

// Returns the rewards of the highest row whose goal has been reached.
allianceCounterAttackltCtrl::Rewards allianceCounterAttackltCtrl::getRewardsData(double goal) {
  Rewards reached;
  for (const Table::Entry& e : rewards.rows())
    if (goal >= e.value["goal"].num()) reached = e.value;
  return reached.table.copy();
}
