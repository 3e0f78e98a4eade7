// Troops and traps: trained, promoted, healed and dismissed.

#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/realm/city/payment.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

namespace {

armyCtrl& army() { return module<armyCtrl>(); }

Table times(const Table& costList, double count) {
  Table costs;
  for (int i = 1; i < costList.size(); i += 2) {
    costs.push(costList[i]);
    costs.push(costList[i + 1].num() * count);
  }
  return costs;
}

void add(Table& costs, const Table& more) {
  for (int i = 1; i < more.size(); i += 2) {
    int at = 1;
    while (at < costs.size() && costs[at].num() != more[i].num()) at += 2;
    if (at > costs.size()) {
      costs.push(more[i]);
      costs.push(0);
    }
    costs.set(at + 1, costs[at + 1].num() + more[i + 1].num());
  }
}

// Stores keep no parts of a unit.
Table rounded(Table costs, double (*round)(double)) {
  for (int i = 2; i <= costs.size(); i += 2) costs.set(i, round(costs[i].num()));
  return costs;
}

// ---- drill plans: each makes one training larger by some soldiers

std::vector<double> drillPlans() {
  std::vector<double> plans;
  for (const Value& plan : army().getSingleAddInfo()["plans"].table().values())
    plans.push_back(plan.num());
  return plans;
}

// The largest is used first.
void setDrillPlans(std::vector<double> plans) {
  std::ranges::sort(plans, std::greater());
  Table all;
  for (double plan : plans) all.push(plan);
  army().getSingleAddInfo().merge(
      {{"itemCount", all.size()}, {"addCount", all[1].num()}, {"plans", all}});
}

const FeatureEntry<ItemEffect> drillPlan(
    {gItemEffectDef::SINGLE_TRAIN_ADD_COUNT,
     [](const Value& itemId, double count, const Value&) -> std::string_view {
       std::vector<double> plans = drillPlans();
       plans.insert(plans.end(), std::size_t(count), backpackltCtrl::getResult(itemId)[1].num());
       setDrillPlans(std::move(plans));
       push("MESSAGE_ARMY_TOOL_UPDATE");
       return gErrDef::Err_None;
     }});

bool needsDrillPlan(int bid, double count) {
  if (bid == BUILDID::ELITE_PALACE || bid == BUILDID::FORTRESS) return false;
  const double plan = army().getSingleAddInfo()["addCount"].num();
  return plan > 0 && count > armyLogic::getMaxTrainCount(bid).total - plan;
}

// ---- training and promotion

struct Price {
  Table costs;
  double elitePoints = 0, seconds = 0;
};

Price priceOf(int targetId, int sourceId, double count) {
  if (!sourceId) {
    const Table costs = times(armyltCtrl::armyAttr(targetId, ARMY_ATTR::COSTRES).table(), count);
    return {
        module<luckyDayActivityCtrl>().getResultCosts(rounded(costs, serviceFunctions::getIntPart),
                                                      gLuckyDayActivityEffectType::TRAIN_SOLDIERS),
        armyltCtrl::armyAttr(targetId, ARMY_ATTR::COST_ELITE_POINT).num() * count,
        serviceFunctions::getIntPart(armyLogic::getArmyTrainTime(targetId) * count)};
  }
  const armyLogic::PromotionCost cost = armyLogic::getPromotionCost(targetId, sourceId, count);
  Price price{.elitePoints = cost.elitePoint ? std::max(0.0, cost.elitePoint->rescount) : 0,
              .seconds = std::max(0.0, cost.seconds)};
  for (const auto& resource : cost.resources) {
    price.costs.push(resource.resid);
    price.costs.push(std::max(0.0, resource.rescount));
  }
  return price;
}

double mostOf(int bid, int targetId, int sourceId) {
  if (sourceId) return armyLogic::getPromotionCount();
  return serviceFunctions::isTrapID(targetId) ? armyLogic::getMaxTrapBuildCount(targetId)
                                              : armyLogic::getMaxTrainCount(bid).total;
}

void tellRecruits(int armyId, double count) {
  if (serviceFunctions::isTrapID(armyId)) return;
  tellDeed(PlayerDeed::Recruit, count);
  const int type = armyDesRead::getArmyType(armyId);
  if (type == gArmyType::infantryDf || type == gArmyType::infantryAk)
    tellDeed(PlayerDeed::Infantry, count);
}

// A training is a promotion from nothing, 0.
Answer train(int bid, int targetId, double count, int mode, int sourceId) {
  const auto qtype = buildDescribeRead::getQueueType(bid);
  if (!qtype || armyLogic::getArmyTrainTime(targetId) <= 0 || count < 1)
    return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  const bool isAtOnce = payment::isAtOnce(mode);
  if (!isAtOnce && module<queueCtrl>().queryQueue(*qtype))
    return refusal(gErrDef::Err_BUILDSTATE_NOT_NORMAL);
  if (sourceId && army().getArmyCount(sourceId, gArmyOpType::normal) < count)
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (!armyLogic::isUnlocked(targetId)) return refusal(gErrDef::Err_PRECOND_NOT_REACH);
  if (count > mostOf(bid, targetId, sourceId)) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  const Price price = priceOf(targetId, sourceId, count);
  if (price.elitePoints > army().getElitePoint()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  const std::string_view error = payment::take(price.costs, price.seconds, mode, true);
  if (error != gErrDef::Err_None) return refusal(error);

  if (!sourceId && needsDrillPlan(bid, count)) {
    std::vector<double> plans = drillPlans();
    plans.erase(plans.begin());
    setDrillPlans(std::move(plans));
  }
  playerGoods::gain(gIDDef::ELITE_POINT, -price.elitePoints);
  if (sourceId) playerGoods::gain(sourceId, -count);
  tellDeed(PlayerDeed::Train);
  if (!sourceId) tellRecruits(targetId, count);
  if (isAtOnce) {
    playerGoods::gain(targetId, count);
    return {"MESSAGE_ARMY_TRAIN_IMM_BACK", {{"bid", bid}}};
  }
  queues::start(*qtype, price.seconds,
                {{"bid", bid},
                 {"iid", 0},
                 {"armyid", targetId},
                 {"armycount", count},
                 {"sourceid", sourceId ? Value(sourceId) : Value()},
                 {"costRes", price.costs},
                 {"elitePoint", price.elitePoints}});
  return {"MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", {{"bid", bid}, {"iid", 0}}};
}

const Rule training("armyCtrl.promotionArmyReq",
                    [](int bid, int targetId, double count, int mode, int sourceId) {
                      return train(bid, targetId, count, mode, sourceId);
                    });

const Rule look("armyCtrl.getTrainArmyReq", [](int) { return Answer(); });

// ---- dismissal and healing

const Rule dismiss("armyCtrl.fireArmyReq", [](int armyId, double count, int opType) -> Answer {
  if (count < 1 || army().getArmyCount(armyId, opType) < count)
    return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  const double healthy = opType == gArmyOpType::wounded
                             ? 0
                             : std::min(count, army().getArmyCount(armyId, gArmyOpType::normal));
  playerGoods::gain(armyId, -healthy);
  playerGoods::change(army().getWoundedArmy(), armyId, healthy - count);
  return {"MESSAGE_ARMY_DISMISSAL", {{"data", Table{{"data", Table{{"armyid", armyId}}}}}}};
});

const Rule heal("armyCtrl.cureWoundedArmyReq", [](const Table& countsById, int mode) -> Answer {
  const bool isAtOnce = payment::isAtOnce(mode);
  if (!isAtOnce && module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_queue))
    return refusal(gErrDef::Err_BUILDSTATE_NOT_NORMAL);
  Table costs;
  double seconds = 0, healed = 0;
  for (const Table::Entry& e : countsById) {
    const double count = e.value.num();
    if (count < 0 || army().getArmyCount(e.key, gArmyOpType::wounded) < count)
      return refusal(gErrDef::Err_ILLEGAL_PARAMS);
    const Table unit = armyltCtrl::armyAttr(e.key, ARMY_ATTR::COSTRES).table();
    add(costs, times(unit, count * gConstValue::UNIT_ARMY_CURE_COSTRES));
    seconds += armyLogic::getArmyCureTime(e.key) * count;
    healed += count;
  }
  costs = module<lordInfoCtrl>().isOnWarMap() ? Table()  // there only the time is paid for
                                              : rounded(costs, armyLogic::wholeCureCost);
  const std::string_view error = payment::take(costs, seconds, mode, true);
  if (error != gErrDef::Err_None) return refusal(error);
  tellDeed(PlayerDeed::Heal, healed);
  for (const Table::Entry& e : countsById) {
    playerGoods::change(army().getWoundedArmy(), e.key, -e.value.num());
    if (isAtOnce) playerGoods::gain(e.key, e.value.num());
  }
  if (!isAtOnce)
    queues::start(gQueueTypeDef::hostpital_queue, seconds,
                  {{"bid", BUILDID::HOSTPITAL}, {"army", countsById}, {"costRes", costs}});
  return {"MESSAGE_ARMY_TOOL_UPDATE"};
});

const Rule forgetCap("armyCtrl.clearMaxTrain", []() -> Answer {
  records("army").set("maxTrain", {});
  return {};
});

// ---- the end of a work

const FeatureEntry<QueueWork> works({.ended = [](const Queue& queue, bool isCancelled) {
  if (queue.qtype() == gQueueTypeDef::hostpital_pyramidwar_cd_queue)
    return push("MESSAGE_SERVER_PYRAMIDBATTLE_HOSPITALCDCHANGE");
  if (!armyLogic::isArmyQueueType(queue.qtype())) return;
  const Table data = queue.data();
  if (queue.qtype() == gQueueTypeDef::hostpital_queue) {
    for (const Table::Entry& e : data["army"].table())
      isCancelled ? playerGoods::change(army().getWoundedArmy(), e.key, e.value.num())
                  : playerGoods::gain(e.key, e.value.num());
  } else if (const Value armyId = data[isCancelled ? "sourceid" : "armyid"]; !armyId.isNothing()) {
    playerGoods::gain(armyId, data["armycount"].num());
  }
  Table returned;
  if (isCancelled) {
    Table costs = data["costRes"].table().copy();
    if (data["elitePoint"].num() > 0) {
      costs.push(gIDDef::ELITE_POINT);
      costs.push(data["elitePoint"]);
    }
    returned = payment::giveBack(costs, gConstValue::CANCEL_ARMYTRAIN_BACKRES_RATE);
    push("MESSAGE_ARMY_CANCEL_TRAIN", {{"bid", data["bid"]}});
  }
  push("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
       {{"bid", data["bid"]},
        {"iid", data["iid"]},
        {"optype", isCancelled ? Value(QUEUE_OPERATE_TYPE::CANCLE) : Value()},
        {"returned", returned}});
}});

}  // namespace
