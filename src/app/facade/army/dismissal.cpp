#include "app/facade/army/dismissal.h"

#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"

bool canDismissWounded(const Value& armyId) {
  const armyLogic::CanTrainList kinds = armyLogic::getCanTrainList(armyDesRead::getBuildID(armyId));
  const int own = armyLogic::getArmyLV(armyId);
  const int best = kinds.maxIndex > 0 && kinds.maxIndex <= int(kinds.list.size())
                       ? armyLogic::getArmyLV(kinds.list[kinds.maxIndex - 1].armyid())
                       : own;
  return best >= own + 2;
}
