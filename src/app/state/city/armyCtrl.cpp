#include "app/state/city/armyCtrl.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/base/putOff.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/specialSoldierltCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

PLAYER_MODULE(armyCtrl);

namespace {

constexpr int kSpecialSoldierCastleLv = 16;
constexpr int kTopRank = 6, kStagesOfRank = 6;  // of a special soldier; a skill's level is a stage

double sum(const Table& counts) {
  double sum = 0;
  for (const Table::Entry& e : counts) sum += e.value.num();
  return sum;
}

// Both hold counts by id.
void addCounts(Table& all, const Table& more) {
  for (const Table::Entry& e : more) all.setById(e.key, all.byId(e.key).num() + e.value.num());
}

Table countsOut() {
  Table out;
  for (const ArmyOut* army : FeatureEntry<ArmyOut>::all()) addCounts(out, army->getCounts());
  return out;
}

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

Table trainingCosts(const Value& armyId, double count) {
  const Table costs = times(armyltCtrl::armyAttr(armyId, ARMY_ATTR::COSTRES).table(), count);
  return module<luckyDayActivityCtrl>().getResultCosts(rounded(costs, serviceFunctions::getIntPart),
                                                       gLuckyDayActivityEffectType::TRAIN_SOLDIERS);
}

void tellRecruits(const Value& armyId, double count) {
  if (serviceFunctions::isTrapID(armyId)) return;
  tellDeed(PlayerDeed::Recruit, count);
  const int type = armyDesRead::getArmyType(armyId);
  if (type == gArmyType::infantryDf || type == gArmyType::infantryAk)
    tellDeed(PlayerDeed::Infantry, count);
}

// ---- drill plans: each makes one training larger by some soldiers

std::vector<double> drillPlans() {
  std::vector<double> plans;
  for (const Value& plan : module<armyCtrl>().getSingleAddInfo()["plans"].table().values())
    plans.push_back(plan.num());
  return plans;
}

// The largest is used first.
void setDrillPlans(std::vector<double> plans) {
  std::ranges::sort(plans, std::greater());
  Table all;
  for (double plan : plans) all.push(plan);
  module<armyCtrl>().getSingleAddInfo().merge(
      {{"itemCount", all.size()}, {"addCount", all[1].num()}, {"plans", all}});
}

const FeatureEntry<ItemEffect> drillPlan(
    {gItemEffectDef::SINGLE_TRAIN_ADD_COUNT,
     [](const Value& itemId, double count, const Value&) -> std::string_view {
       std::vector<double> plans = drillPlans();
       plans.insert(plans.end(), std::size_t(count), backpackltCtrl::getResult(itemId)[1].num());
       setDrillPlans(std::move(plans));
       Scheduler::main().after(0, [] { VornDSendMessage("MESSAGE_ARMY_TOOL_UPDATE"); });
       return gErrDef::Err_None;
     }});

bool needsDrillPlan(const Value& bid, double count) {
  if (bid == BUILDID::ELITE_PALACE || bid == BUILDID::FORTRESS) return false;
  const double plan = module<armyCtrl>().getSingleAddInfo()["addCount"].num();
  return plan > 0 && count > armyLogic::getMaxTrainCount(bid).total - plan;
}

}  // namespace

armyCtrl::armyCtrl() : army_(realm("army")) {
  module<queueCtrl>();  // from now on its queues end in time
}

// ---- counts

Table armyCtrl::counts(int opType) const {
  return army_[opType == gArmyOpType::wounded ? "wounded" : "troops"].table();
}

double armyCtrl::getArmyCount(const Value& armyId, int opType) const {
  if (opType == gArmyOpType::all)
    return getArmyCount(armyId, gArmyOpType::normal) + getArmyCount(armyId, gArmyOpType::wounded) +
           countsOut().byId(armyId).num();
  if (serviceFunctions::isTrapID(armyId) && opType == gArmyOpType::normal)
    return getTrapList().byId(armyId).num();
  return counts(opType).byId(armyId).num();
}

Table armyCtrl::getArmyIDList() const {
  Table all;
  for (const Table& counts : {counts(gArmyOpType::normal), getWoundedArmy(), countsOut()})
    addCounts(all, counts);
  Table ids;
  for (const Table::Entry& e : all)
    if (e.value.num() > 0) ids.push(Value(e.key).num());
  return ids;
}

Table armyCtrl::getTrapList() const { return army_["traps"].table(); }
Table armyCtrl::getWoundedArmy() const { return counts(gArmyOpType::wounded); }
double armyCtrl::getTotalArmyCount() const {
  return sum(counts(gArmyOpType::normal)) + sum(countsOut());
}
double armyCtrl::getTotalWoundedArmyCount() const { return sum(getWoundedArmy()); }
double armyCtrl::getTrapTotalCount() const { return sum(getTrapList()); }

double armyCtrl::getTotalArmyCostFood() const {
  double food = 0;
  for (const Table& counts : {this->counts(gArmyOpType::normal), countsOut()})
    for (const Table::Entry& e : counts)
      food += e.value.num() * armyltCtrl::armyAttr(e.key, ARMY_ATTR::COSTFOOD).num();
  return food * std::max(0.0, 1 - bonusOf(PlayerBonus::ArmyFood));
}

void armyCtrl::change(Table counts, const Value& armyId, double by) {
  double left = counts.byId(armyId).num() + by;
  counts.setById(armyId, left > 0 ? Value(left) : Value());
}

void armyCtrl::addArmy(const Value& armyId, double count) {
  change(serviceFunctions::isTrapID(armyId) ? getTrapList() : counts(gArmyOpType::normal), armyId,
         count);
}

void armyCtrl::addWounded(const Value& armyId, double count) {
  const Value beds = armyLogic::getHostpitalMaxCapacity().total;
  const double room = beds.isNumber() ? beds.num() - getTotalWoundedArmyCount() : count;
  if (room > 0) change(counts(gArmyOpType::wounded), armyId, std::min(count, room));
}

// ---- special soldiers

// A soldier is as far as the technologies that make him special.
std::optional<ArmySpecialInfo> armyCtrl::getArmySpecialInfo(const Value& armyId) const {
  const std::optional<SpecialSoldier> soldier = specialSoldierltCtrl::getSpecialInfo(armyId);
  const technologyCtrl& research = module<technologyCtrl>();
  const auto levelOf = [&research](const Value& tid) {
    const std::optional<Technology> technology = research.getTechnoDataByID(tid);
    return technology ? technology->currentLevel() : 0;
  };
  if (!soldier || levelOf(soldier->technologyID()) < 1) return {};
  int learnt = 0;
  for (const Value& skill : soldier->attributesID().values()) learnt += levelOf(skill);
  const int star = std::min(1 + learnt / kStagesOfRank, kTopRank);
  return Table{{"star", star}, {"stage", star < kTopRank ? learnt % kStagesOfRank : 0}};
}

armyCtrl::Opening armyCtrl::isOpenSpecial() const {
  return {playerCity().getCastleLv() >= kSpecialSoldierCastleLv, kSpecialSoldierCastleLv};
}

// ---- training

std::optional<Table> armyCtrl::getTrainArmy(const Value& bid) const {
  auto qtype = buildDescribeRead::getQueueType(bid);
  auto queue = qtype ? module<queueCtrl>().queryQueue(*qtype) : std::nullopt;
  return queue ? std::optional(queue->data()) : std::nullopt;
}

std::optional<int> armyCtrl::getCurAidMaxTrain(const Value& armyId) const {
  Value cap = army_["maxTrain"].table().byId(armyId);
  return cap.isNothing() ? std::nullopt : std::optional(cap.integer());
}

void armyCtrl::clearMaxTrain() { army_.set("maxTrain", {}); }
Table armyCtrl::getSingleAddInfo() const { return army_["singleAdd"].table(); }

std::optional<double> armyCtrl::getCuringArmyCount() const {
  auto queue = module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_queue);
  return queue ? std::optional(sum(queue->data()["army"].table())) : std::nullopt;
}

double armyCtrl::getHostpitalPyramidWarCDQueueTime() const {
  auto queue = module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_pyramidwar_cd_queue);
  return queue ? queue->getRemainTime() : 0;
}

Request armyCtrl::getTrainArmyReq(const Value& bid) {
  return putOff("armyCtrl.getTrainArmyReq", std::tie(bid), [this](const Value& bid) { answer(); });
}

Request armyCtrl::trainArmyReq(const Value& bid, const Value& armyId, double count, int mode) {
  return putOff("armyCtrl.trainArmyReq", std::tie(bid, armyId, count, mode),
                [this](const Value& bid, const Value& armyId, double count, int mode) {
                  promotionArmyReq(bid, armyId, count, mode, {});
                });
}

// A training is a promotion from nothing.
Request armyCtrl::promotionArmyReq(const Value& bid, const Value& targetId, double count, int mode,
                                   const Value& sourceId) {
  return putOff("armyCtrl.promotionArmyReq", std::tie(bid, targetId, count, mode, sourceId),
                [this](const Value& bid, const Value& targetId, double count, int mode,
                       const Value& sourceId) {
                  auto qtype = buildDescribeRead::getQueueType(bid);
                  const double unitTime = armyLogic::getArmyTrainTime(targetId);
                  if (!qtype || unitTime <= 0 || count < 1)
                    return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  bool isAtOnce = mode == OPERATE_MODE::IMMEDIATELY || mode == OPERATE_MODE::FREE;
                  if (!isAtOnce && module<queueCtrl>().queryQueue(*qtype))
                    return refuse(gErrDef::Err_QUEUE_BUSY);
                  if (!sourceId.isNothing() && getArmyCount(sourceId, gArmyOpType::normal) < count)
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  if (!armyLogic::isUnlocked(targetId))
                    return refuse(gErrDef::Err_PRECOND_NOT_REACH);
                  const double most = !sourceId.isNothing() ? armyLogic::getPromotionCount()
                                      : serviceFunctions::isTrapID(targetId)
                                          ? armyLogic::getMaxTrapBuildCount(targetId)
                                          : armyLogic::getMaxTrainCount(bid).total;
                  if (count > most) return refuse(gErrDef::Err_CONDITION_NOT_REACH);

                  Table costs;
                  double seconds = serviceFunctions::getIntPart(unitTime * count);
                  double points =
                      armyltCtrl::armyAttr(targetId, ARMY_ATTR::COST_ELITE_POINT).num() * count;
                  if (sourceId.isNothing()) {
                    costs = trainingCosts(targetId, count);
                  } else {
                    const armyLogic::PromotionCost cost =
                        armyLogic::getPromotionCost(targetId, sourceId, count);
                    for (const auto& resource : cost.resources) {
                      costs.push(resource.resid);
                      costs.push(std::max(0.0, resource.rescount));
                    }
                    points = cost.elitePoint ? std::max(0.0, cost.elitePoint->rescount) : 0;
                    seconds = std::max(0.0, cost.seconds);
                  }
                  if (points > getElitePoint()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  std::string_view error = playerGoods::payWork(costs, seconds, mode, true);
                  if (error != gErrDef::Err_None) return refuse(error);
                  if (sourceId.isNothing() && needsDrillPlan(bid, count)) {
                    std::vector<double> plans = drillPlans();
                    plans.erase(plans.begin());
                    setDrillPlans(std::move(plans));
                  }
                  if (points > 0) army_.set("elitePoint", getElitePoint() - points);
                  if (!sourceId.isNothing()) addArmy(sourceId, -count);
                  tellDeed(PlayerDeed::Train);
                  if (sourceId.isNothing()) tellRecruits(targetId, count);
                  if (isAtOnce) {
                    addArmy(targetId, count);
                    return answer("MESSAGE_ARMY_TRAIN_IMM_BACK", {{"bid", bid}});
                  }
                  module<queueCtrl>().start(*qtype, seconds,
                                            {{"bid", bid},
                                             {"iid", 0},
                                             {"armyid", targetId},
                                             {"armycount", count},
                                             {"sourceid", sourceId},
                                             {"costRes", costs},
                                             {"elitePoint", points}});
                  answer("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", {{"bid", bid}, {"iid", 0}});
                });
}

Request armyCtrl::fireArmyReq(const Value& armyId, double count, int opType) {
  return putOff(
      "armyCtrl.fireArmyReq", std::tie(armyId, count, opType),
      [this](const Value& armyId, double count, int opType) {
        if (count < 1 || getArmyCount(armyId, opType) < count)
          return refuse(gErrDef::Err_ILLEGAL_PARAMS);
        double healthy = opType == gArmyOpType::wounded
                             ? 0
                             : std::min(count, getArmyCount(armyId, gArmyOpType::normal));
        addArmy(armyId, -healthy);
        change(getWoundedArmy(), armyId, healthy - count);
        answer("MESSAGE_ARMY_DISMISSAL", {{"data", Table{{"data", Table{{"armyid", armyId}}}}}});
      });
}

Request armyCtrl::cureWoundedArmyReq(const Table& countsById, int mode) {
  return putOff(
      "armyCtrl.cureWoundedArmyReq", std::tie(countsById, mode),
      [this](const Table& countsById, int mode) {
        bool isAtOnce = mode == OPERATE_MODE::IMMEDIATELY || mode == OPERATE_MODE::FREE;
        queueCtrl& queues = module<queueCtrl>();
        if (!isAtOnce && queues.queryQueue(gQueueTypeDef::hostpital_queue))
          return refuse(gErrDef::Err_QUEUE_BUSY);
        Table costs;
        double seconds = 0;
        for (const Table::Entry& e : countsById) {
          if (e.value.num() < 0 || getArmyCount(e.key, gArmyOpType::wounded) < e.value.num())
            return refuse(gErrDef::Err_ILLEGAL_PARAMS);
          Table unit = armyltCtrl::armyAttr(e.key, ARMY_ATTR::COSTRES).table();
          add(costs, times(unit, e.value.num() * gConstValue::UNIT_ARMY_CURE_COSTRES));
          seconds += armyLogic::getArmyCureTime(e.key) * e.value.num();
        }
        costs = module<lordInfoCtrl>().isOnWarMap() ? Table()  // there only the time is paid for
                                                    : rounded(costs, armyLogic::wholeCureCost);
        std::string_view error = playerGoods::payWork(costs, seconds, mode, true);
        if (error != gErrDef::Err_None) return refuse(error);
        tellDeed(PlayerDeed::Heal, sum(countsById));
        for (const Table::Entry& e : countsById) {
          change(getWoundedArmy(), e.key, -e.value.num());
          if (isAtOnce) addArmy(e.key, e.value.num());
        }
        if (!isAtOnce) {
          queues.start(
              gQueueTypeDef::hostpital_queue, seconds,
              {{"bid", BUILDID::HOSTPITAL}, {"army", countsById.copy()}, {"costRes", costs}});
        }
        answer("MESSAGE_ARMY_TOOL_UPDATE");
      });
}

void armyCtrl::endQueue(const Queue& queue, bool isCancelled) {
  Table data = queue.data();
  if (queue.qtype() == gQueueTypeDef::hostpital_queue) {
    Table cured = data["army"].table();
    for (const Table::Entry& e : cured)
      isCancelled ? change(getWoundedArmy(), e.key, e.value.num()) : addArmy(e.key, e.value.num());
  } else if (!data.has("armyid")) {
    return;  // a queue that only had to run out
  } else if (!isCancelled) {
    addArmy(data["armyid"], data["armycount"].num());
  } else if (data.has("sourceid")) {
    addArmy(data["sourceid"], data["armycount"].num());
  }
  if (isCancelled) {
    playerGoods::gainList(
        rounded(times(data["costRes"].table(), gConstValue::CANCEL_ARMYTRAIN_BACKRES_RATE),
                serviceFunctions::getIntPart));
    const double points = data["elitePoint"].num() * gConstValue::CANCEL_ARMYTRAIN_BACKRES_RATE;
    army_.set("elitePoint", getElitePoint() + std::floor(points));
    announce("MESSAGE_ARMY_CANCEL_TRAIN", {{"bid", data["bid"]}});
  }
  announce("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
           {{"bid", data["bid"]},
            {"iid", 0},
            {"optype", isCancelled ? Value(QUEUE_OPERATE_TYPE::CANCLE) : Value()}});
}

// ---- formations

int armyCtrl::getTroopCompileLimit() const {
  return vipLocalData::getArmyCompileCount(module<vipCtrl>().getCurrentVipLv());
}

Table armyCtrl::compile(int n) {
  Table all = army_["compiles"].table();
  if (!all.byId(n).isTable()) all.setById(n, Table());
  return all.byId(n).table();
}

std::optional<std::string> armyCtrl::getArmyCompileName(int n) const {
  Value name = army_["compiles"].table().byId(n)["name"];
  return name.isNothing() ? std::nullopt : std::optional(name.text());
}

Request armyCtrl::getArmyCompile(int n) {
  return putOff("armyCtrl.getArmyCompile", std::tie(n), [this](int n) {
    answer("MESSAGE_ARMY_TEAMORGANIZE_BACKDATA", compile(n).deepCopy(), n);
  });
}

Request armyCtrl::setArmyCompile(const Table& countsById, int n, const Table& heroes, bool autoHero,
                                 const Table& runePages, const Table& pets) {
  return putOff("armyCtrl.setArmyCompile",
                std::tie(countsById, n, heroes, autoHero, runePages, pets),
                [this](const Table& countsById, int n, const Table& heroes, bool autoHero,
                       const Table& runePages, const Table& pets) {
                  Table army;
                  for (const Table::Entry& e : countsById) army.set(e.key.text(), e.value);
                  compile(n).merge({{"redata", army},
                                    {"reHeros", heroes},
                                    {"bAutoHero", autoHero},
                                    {"compileRunePages", runePages},
                                    {"pets", pets}});
                  answer();
                });
}

Request armyCtrl::setArmyCompileName(int n, const std::string& name) {
  return putOff("armyCtrl.setArmyCompileName", std::tie(n, name),
                [this](int n, const std::string& name) {
                  compile(n).set("name", name);
                  answer("MESSAGE_WALLS_TROOPNAME_CHANGENAME",
                         {{"redata", Table{{"tid", n}, {"tName", name}}}});
                });
}
