#include "app/state/city/troopWorks.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

namespace {

Table times(const Table& costList, double factor) {
  Table costs;
  for (const auto& [id, count] : pairsOf(costList)) {
    costs.push(id);
    costs.push(count.num() * factor);
  }
  return costs;
}

void add(Table& costs, const Value& id, double count) {
  int at = 1;
  while (at < costs.size() && costs[at].num() != id.num()) at += 2;
  if (at > costs.size()) {
    costs.push(id);
    costs.push(0);
  }
  costs.set(at + 1, costs[at + 1].num() + count);
}

// Rounds the amounts of a cost list, since resources are only kept in whole units.
Table rounded(Table costs, double (*round)(double)) {
  for (int i = 2; i <= costs.size(); i += 2) costs.set(i, round(costs[i].num()));
  return costs;
}

}  // namespace

troopWorks::Work troopWorks::training(int targetId, int sourceId, double count) {
  if (!sourceId) {
    const Table costs = times(armyltCtrl::armyAttr(targetId, ARMY_ATTR::COSTRES).table(), count);
    return {
        module<luckyDayActivityCtrl>().getResultCosts(rounded(costs, serviceFunctions::getIntPart),
                                                      gLuckyDayActivityEffectType::TRAIN_SOLDIERS),
        armyltCtrl::armyAttr(targetId, ARMY_ATTR::COST_ELITE_POINT).num() * count,
        serviceFunctions::getIntPart(armyLogic::getArmyTrainTime(targetId) * count)};
  }
  const armyLogic::PromotionCost cost = armyLogic::getPromotionCost(targetId, sourceId, count);
  Work price{.elitePoints = cost.elitePoint ? std::max(0.0, cost.elitePoint->rescount) : 0,
             .seconds = std::max(0.0, cost.seconds)};
  for (const auto& resource : cost.resources) {
    price.costs.push(resource.resid);
    price.costs.push(std::max(0.0, resource.rescount));
  }
  return price;
}

troopWorks::Work troopWorks::healing(const Table& countsById) {
  Work work;
  for (const Table::Entry& e : countsById) {
    const double count = e.value.num();
    for (const Value& cost : armyLogic::getArmyCureCostRes(e.key).values())
      add(work.costs, cost["resid"], cost["rescount"].num() * count);
    work.seconds += armyLogic::getArmyCureTime(e.key) * count;
  }
  // On war maps, healing takes time but costs nothing.
  work.costs =
      module<lordInfoCtrl>().isOnWarMap() ? Table() : rounded(work.costs, armyLogic::wholeCureCost);
  return work;
}
