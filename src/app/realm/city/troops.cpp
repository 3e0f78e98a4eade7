// Troops and traps: trained, promoted, healed and dismissed.

#include <algorithm>
#include <functional>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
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
#include "app/realm/shared/hasChanged.h"
#include "app/realm/shared/queues.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildingEntity.h"
#include "app/state/city/troopWorks.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"

namespace {

armyCtrl& army() { return module<armyCtrl>(); }

// ---- drill plans: each raises the limit of one training order

std::vector<double> drillPlans() {
  std::vector<double> plans;
  for (const Value& plan : army().getSingleAddInfo()["plans"].table().values())
    plans.push_back(plan.num());
  return plans;
}

// Keeps the plans sorted by size, because the largest is used first.
void setDrillPlans(std::vector<double> plans) {
  std::ranges::sort(plans, std::greater());
  Table all;
  for (double plan : plans) all.push(plan);
  army().getSingleAddInfo().merge(
      {{"itemCount", all.size()}, {"addCount", all[1].num()}, {"plans", all}});
}

void addDrillPlans(double count, double soldiers) {
  std::vector<double> plans = drillPlans();
  plans.insert(plans.end(), std::size_t(count), soldiers);
  setDrillPlans(std::move(plans));
  push("MESSAGE_ARMY_TOOL_UPDATE");
}

const FeatureEntry<ItemEffect> drillPlan({gItemEffectDef::SINGLE_TRAIN_ADD_COUNT,
                                          [](ItemId itemId, double count,
                                             const Value&) -> std::string_view {
                                            addDrillPlans(
                                                count, backpackltCtrl::getResult(itemId)[1].num());
                                            return gErrDef::Err_None;
                                          }});

double takeDrillPlan() {
  std::vector<double> plans = drillPlans();
  const double soldiers = plans.front();
  plans.erase(plans.begin());
  setDrillPlans(std::move(plans));
  return soldiers;
}

bool needsDrillPlan(int bid, double count) {
  if (bid == BUILDID::ELITE_PALACE || bid == BUILDID::FORTRESS) return false;
  const double plan = army().getSingleAddInfo()["addCount"].num();
  return plan > 0 && count > armyLogic::getMaxTrainCount(bid).total - plan;
}

// ---- training and promotion

// Texts that tell why elite soldiers are refused.
constexpr std::string_view kPalaceFull = "common_text_3232";
constexpr std::string_view kTooFewElitePoints = "common_text_3230";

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

// Trains `count` of `targetId`, or promotes them from `sourceId` if that isn't 0.
Answer train(int bid, int targetId, double count, int mode, int sourceId, double gold,
             bool wasBusy) {
  const auto qtype = buildDescribeRead::getQueueType(bid);
  if (!qtype || armyLogic::getArmyTrainTime(targetId) <= 0 || count < 1)
    return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  // The player may have ordered this before hearing that the building is being worked on.
  const auto building = module<cityBuildMgr>().getBuildByBid(bid);
  if (building && building->getBuildQueue()) return refusal(gErrDef::Err_BUILDSTATE_NOT_NORMAL);
  const bool isAtOnce = payment::isAtOnce(mode);
  if (module<queueCtrl>().queryQueue(*qtype)) {
    if (!isAtOnce) return refusal(gErrDef::Err_BUILDSTATE_NOT_NORMAL);
    // The queue was free when the player ordered: an earlier order, not answered yet, has started
    // it.
    if (!wasBusy) return refusal(kHasChanged);
  }
  if (sourceId && army().getArmyCount(sourceId, gArmyOpType::normal) < count)
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (!armyLogic::isUnlocked(targetId)) return refusal(gErrDef::Err_PRECOND_NOT_REACH);
  if (count > mostOf(bid, targetId, sourceId))
    return refusal(bid == BUILDID::ELITE_PALACE ? kPalaceFull : gErrDef::Err_CONDITION_NOT_REACH);
  const troopWorks::Work price = troopWorks::training(targetId, sourceId, count);
  if (price.elitePoints > army().getElitePoint()) return refusal(kTooFewElitePoints);
  const std::string_view error = payment::take(price.costs, price.seconds, mode, gold, true);
  if (error != gErrDef::Err_None) return refusal(error);

  const double plan = !sourceId && needsDrillPlan(bid, count) ? takeDrillPlan() : 0;
  playerGoods::gain(gIDDef::ELITE_POINT, -price.elitePoints);
  if (sourceId) playerGoods::gain(sourceId, -count);
  tellDeed(PlayerDeed::Train);
  if (isAtOnce) {
    playerGoods::gain(targetId, count);
    if (!sourceId) tellRecruits(targetId, count);
    return {"MESSAGE_ARMY_TRAIN_IMM_BACK", {{"bid", bid}}};
  }
  queues::start(*qtype, price.seconds,
                {{"bid", bid},
                 {"iid", 0},
                 {"armyid", targetId},
                 {"armycount", count},
                 {"sourceid", sourceId ? Value(sourceId) : Value()},
                 {"costRes", price.costs},
                 {"elitePoint", price.elitePoints},
                 {"drillPlan", plan}});
  return {"MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", {{"bid", bid}, {"iid", 0}}};
}

const Rule training(armyCtrl::promote, [](int bid, int targetId, double count, int mode,
                                          int sourceId, int /*ended*/, double gold, bool wasBusy) {
  return train(bid, targetId, count, mode, sourceId, gold, wasBusy);
});

const Rule look(armyCtrl::getTrainArmyReq, [](int) { return Answer(); });

// ---- dismissal and healing

const Rule dismiss(armyCtrl::fireArmyReq, [](int armyId, double count, int opType) -> Answer {
  if (count < 1 || army().getArmyCount(armyId, opType) < count)
    return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  const double healthy = opType == gArmyOpType::wounded
                             ? 0
                             : std::min(count, army().getArmyCount(armyId, gArmyOpType::normal));
  playerGoods::gain(armyId, -healthy);
  playerGoods::change(army().getWoundedArmy(), armyId, healthy - count);
  return {"MESSAGE_ARMY_DISMISSAL", {{"data", Table{{"data", Table{{"armyid", armyId}}}}}}};
});

void recover(const Table& countsById) {
  double healed = 0;
  for (const Table::Entry& e : countsById) {
    playerGoods::gain(e.key, e.value.num());
    healed += e.value.num();
  }
  tellDeed(PlayerDeed::Heal, healed);
}

const Rule heal(
    armyCtrl::cure, [](const Table& countsById, int mode, int /*ended*/, double gold) -> Answer {
      const bool isAtOnce = payment::isAtOnce(mode);
      if (!isAtOnce && module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_queue))
        return refusal(gErrDef::Err_BUILDSTATE_NOT_NORMAL);
      for (const Table::Entry& e : countsById) {
        const double count = e.value.num();
        if (count < 0 || army().getArmyCount(e.key, gArmyOpType::wounded) < count)
          return refusal(gErrDef::Err_ILLEGAL_PARAMS);
      }
      const troopWorks::Work work = troopWorks::healing(countsById);
      const std::string_view error = payment::take(work.costs, work.seconds, mode, gold, true);
      if (error != gErrDef::Err_None) return refusal(error);
      for (const Table::Entry& e : countsById)
        playerGoods::change(army().getWoundedArmy(), e.key, -e.value.num());
      if (isAtOnce)
        recover(countsById);
      else
        queues::start(gQueueTypeDef::hostpital_queue, work.seconds,
                      {{"bid", BUILDID::HOSTPITAL}, {"army", countsById}, {"costRes", work.costs}});
      return {"MESSAGE_ARMY_TOOL_UPDATE"};
    });

const Rule forgetCap(armyCtrl::forgetMaxTrain, []() -> Answer {
  records("army").set("maxTrain", {});
  return {};
});

// ---- the end of a job

const FeatureEntry<QueueWork> works({.ended = [](const Queue& queue, bool isCancelled) {
  if (queue.qtype() == gQueueTypeDef::hostpital_pyramidwar_cd_queue)
    return push("MESSAGE_SERVER_PYRAMIDBATTLE_HOSPITALCDCHANGE");
  if (!armyLogic::isArmyQueueType(queue.qtype())) return;
  const Table data = queue.data();
  if (queue.qtype() == gQueueTypeDef::hostpital_queue) {
    const Table countsById = data["army"].table();
    if (!isCancelled)
      recover(countsById);
    else
      for (const Table::Entry& e : countsById)
        playerGoods::change(army().getWoundedArmy(), e.key, e.value.num());
  } else if (const Value armyId = data[isCancelled ? "sourceid" : "armyid"]; !armyId.isNothing()) {
    playerGoods::gain(armyId, data["armycount"].num());
    if (!isCancelled && data["sourceid"].isNothing())
      tellRecruits(armyId.integer(), data["armycount"].num());
  }
  Table returned;
  if (isCancelled) {
    Table costs = data["costRes"].table().copy();
    if (data["elitePoint"].num() > 0) {
      costs.push(gIDDef::ELITE_POINT);
      costs.push(data["elitePoint"]);
    }
    if (const double plan = data["drillPlan"].num(); plan > 0) addDrillPlans(1, plan);
    returned = payment::giveBack(costs, gConstValue::CANCEL_ARMYTRAIN_BACKRES_RATE);
    push("MESSAGE_ARMY_CANCEL_TRAIN", {{"bid", data["bid"]}});
  }
  push("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
       {{"bid", data["bid"]},
        {"iid", data["iid"]},
        {"optype", isCancelled ? Value(QUEUE_OPERATE_TYPE::CANCLE) : Value()},
        {"returned", returned},
        {"time", serviceFunctions::systemTime()}});
}});

}  // namespace
