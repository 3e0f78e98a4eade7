/*
 * Tells whether troops may be dismissed by comparing their level with that of the best kind their
 * building can train.
 */
#include "app/facade/army/dismissal.h"

#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"

bool canDismiss(ArmyId armyId) {
  const armyLogic::CanTrainList kinds = armyLogic::getCanTrainList(armyDesRead::getBuildID(armyId));
  const int own = armyLogic::getArmyLV(armyId);
  // A zero maxIndex falls back to the troops' own level, which makes the answer false.
  const int best = kinds.maxIndex ? armyLogic::getArmyLV(kinds.list[kinds.maxIndex].armyid()) : own;
  return best >= own + 2;
}
