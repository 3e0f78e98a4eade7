#include "app/game/city/buildings/operationTests.h"

#include "app/constdef/player/armyDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyLogic.h"
#include "app/state/schedule/activityShowCtrl.h"

bool hasTroopsToPromote() {
  armyCtrl& army = module<armyCtrl>();
  auto canBePromoted = [&](const Value& id) {
    return army.getArmyCount(id, gArmyOpType::normal) > 0 && armyLogic::isCanPromotion(id);
  };
  for (const Value& id : army.getArmyIDList().values())
    if (canBePromoted(id)) return true;
  for (const Table::Entry& trap : army.getTrapList())
    if (canBePromoted(trap.key)) return true;
  return false;
}

bool hasFullyRefinedEquipment() {
  return askModule("equipmentCtrl", "isAnyEquipRefineMaxLv").isTrue();
}

bool isActivityOpen(ActivityId activityId) {
  return module<activityShowCtrl>().isActivityOpen(activityId);
}
