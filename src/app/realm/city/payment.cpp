#include "app/realm/city/payment.h"

#include <cmath>

#include "app/common/tables/pairsOf.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/errDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/city/workPrice.h"

bool payment::isAtOnce(int operateMode) {
  return operateMode == OPERATE_MODE::IMMEDIATELY || operateMode == OPERATE_MODE::FREE;
}

std::string_view payment::take(const Table& costs, double seconds, int operateMode, double gold,
                               bool isArmy) {
  if (workPrice(costs, seconds, operateMode, isArmy) > gold) return kHasChanged;
  if (operateMode != OPERATE_MODE::FREE)
    return playerGoods::payWork(costs, seconds, operateMode, isArmy);
  if (seconds > 0) return gErrDef::Err_ILLEGAL_PARAMS;
  return playerGoods::payWork(costs, 0, OPERATE_MODE::NORMAL, isArmy);
}

Table payment::giveBack(const Table& costs, double share) {
  Table returned;
  for (const auto& [id, paid] : pairsOf(costs)) {
    const double count = std::ceil(paid.num() * share);
    if (count < 1) continue;
    playerGoods::gain(id, count);
    returned.push(Table{{"id", id}, {"num", count}});
  }
  return returned;
}
