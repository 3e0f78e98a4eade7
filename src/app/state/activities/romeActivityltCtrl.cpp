/*
 * Decides by level alone: at currentLevel 5, armies from level 5 up qualify; at 0, none does.
 */
#include "app/state/activities/romeActivityltCtrl.h"

#include "app/state/base/moduleOperations.h"

READER_OPERATION(romeActivityltCtrl, checkCurArmyIsBoss);

bool romeActivityltCtrl::checkCurArmyIsBoss(int currentLevel, int lv) {
  return currentLevel > 0 && lv >= currentLevel;
}
