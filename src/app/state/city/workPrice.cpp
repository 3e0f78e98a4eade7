#include "app/state/city/workPrice.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/errDef.h"
#include "app/state/city/buildLogic.h"
#include "app/state/items/playerGoods.h"

double workPrice(const Table& costList, double seconds, int operateMode, bool isArmy) {
  if (operateMode != OPERATE_MODE::GOLD_REPLACE && operateMode != OPERATE_MODE::IMMEDIATELY)
    return 0;
  const double missing = playerGoods::goldForMissing(costList);
  return operateMode == OPERATE_MODE::GOLD_REPLACE
             ? missing
             : missing + serviceFunctions::timeConvertToGold(seconds, isArmy);
}

double paidBuildTime(double seconds) {
  const bool canEndFree = seconds <= buildLogic::getFreeSpeedUpTime() &&
                          buildLogic::getIdleBuildQueue().errorFor(seconds) == gErrDef::Err_None;
  return canEndFree ? 0 : seconds;
}
