#include "app/state/city/armyLogic.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/elitePalaceAPI.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

// How many soldiers and traps can be trained at a time before buildings raise the limit.
constexpr double kTrainBase = 200, kTrapsBase = 50;

// The sum of a column over all the player's buildings of one kind.
double sumOf(int bid, std::string_view column) {
  double sum = 0;
  for (Building building : playerCity().getBuildList().values())
    if (building.bid() == bid) sum += cityltCtrl::buildLvInfo(bid, building.lv(), column).num();
  return sum;
}

int trapKind(int armyId) { return armyId % 100 / 10; }

int barrackOf(ArmyId armyId) {
  return armyltCtrl::armyAttr(armyId, ARMY_ATTR::BARRACK_ID).integer();
}

}  // namespace

// ---- kinds

int armyLogic::getArmyLV(ArmyId armyId) { return armyId.integer() % 1000 % 100; }

int armyLogic::getArmyOrTrapLv(ArmyId armyId) {
  return std::max(1,
                  serviceFunctions::isTrapID(armyId) ? armyId.integer() % 10 : getArmyLV(armyId));
}

int armyLogic::getArmyClassByArmyId(ArmyId armyId) {
  const int id = armyIdBelowWarLevels(armyId.integer());
  for (const auto& [kind, range] : eArmyIdRange.entries)
    if (id >= range.min && id <= range.max) return kind;
  return 0;
}

bool armyLogic::isArmyQueueType(const Value& queueType) {
  using namespace gQueueTypeDef;
  constexpr int kQueues[] = {hostpital_queue, chariot_plant_queue, stables_queue,
                             range_queue,     barracks_queue,      frotress_queue,
                             elite_queue,     drill_promote_army};
  return std::ranges::count(kQueues, queueType.integer()) > 0;
}

// ---- training

bool armyLogic::isUnlocked(ArmyId armyId) {
  const Value level = armyltCtrl::armyAttr(armyId, ARMY_ATTR::BARRACK_LEVEL);
  return !level.isNothing() && playerCity().getBuildMaxLv(barrackOf(armyId)).lv >= level.num();
}

armyLogic::CanTrainList armyLogic::getCanTrainList(BuildingId bid) {
  CanTrainList kinds;
  for (const Value& id : armyltCtrl::ids().values()) {
    if (barrackOf(id) != bid.num()) continue;
    const bool isOpen = isUnlocked(id);
    const bool isOwned = module<armyCtrl>().getArmyCount(id, gArmyOpType::normal) > 0;
    kinds.list.push(Table{{"armyid", id},
                          {"iscantrain", isOpen},
                          {"hideCount", !isOpen && !isOwned},
                          {"shiwei", trapKind(id.integer())}});
    if (isOpen) kinds.maxIndex = kinds.list.size();
  }
  return kinds;
}

armyLogic::CanTrain armyLogic::isCanTrain(BuildingId bid, ArmyId armyId) {
  const Table costs = armyltCtrl::armyAttr(armyId, ARMY_ATTR::COSTRES).table();
  CanTrain answer{barrackOf(armyId) == bid.num() && isUnlocked(armyId), Table()};
  List<TrainResource> resources;
  for (const auto& [id, count] : pairsOf(costs))
    resources.push(
        Table{{"resid", id}, {"rescount", count}, {"curcount", playerCity().getResCount(id)}});
  answer.cost._costRes(resources);
  answer.cost._costTime(getArmyTrainTime(armyId));
  const Value points = armyltCtrl::armyAttr(armyId, ARMY_ATTR::COST_ELITE_POINT);
  if (!points.isNothing())
    answer.cost._costElitePointInfo(ElitePointCost(Table{
        {"costElitePoint", points}, {"currentElitePoint", module<armyCtrl>().getElitePoint()}}));
  return answer;
}

double armyLogic::getArmyTrainTime(ArmyId armyId) {
  return hurriedTime(
      armyltCtrl::armyAttr(armyId, ARMY_ATTR::TRAINING_TIME).num(),
      serviceFunctions::isTrapID(armyId) ? PlayerBonus::TrapBuilding : PlayerBonus::Training);
}

// A bonus to training speed also raises the limit, so that players who play only once a day get
// more soldiers too.
armyLogic::Total armyLogic::getMaxTrainCount(BuildingId bid, const Value&) {
  if (getCanTrainList(bid).list.size() == 0) return {};
  if (bid == BUILDID::ELITE_PALACE)
    return {std::max(
        0.0, elitePalaceAPI::getEliteSoldierLimit() - elitePalaceAPI::getEliteSoldierCount())};
  // A bonus to the room for traps also raises how many can be built at a time. Young cities take
  // weeks to fill that room, so more room alone would bring them nothing.
  if (bid == BUILDID::FORTRESS)
    return {wholeBelow((kTrapsBase + sumOf(BUILDID::FORTRESS, "traps")) *
                       (1 + bonusOf(PlayerBonus::TrapBuilding) + bonusOf(PlayerBonus::TrapRoom)))};
  return {wholeBelow((kTrainBase + sumOf(BUILDID::MILITARY_TENT, "trained") +
                      sumOf(bid.integer(), "trained")) *
                     (1 + bonusOf(PlayerBonus::Training))) +
          module<armyCtrl>().getSingleAddInfo()["addCount"].num()};
}

double armyLogic::getMaxTrapBuildCount(ArmyId armyId) {
  if (!isUnlocked(armyId)) return 0;
  const double room = getTotalTrapCapacity().total - module<armyCtrl>().getTrapTotalCount();
  return std::clamp(room, 0.0, getMaxTrainCount(BUILDID::FORTRESS).total);
}

armyLogic::Total armyLogic::getTotalTrapCapacity() {
  return {wholeBelow(sumOf(BUILDID::WALLS, "trapRoom") * (1 + bonusOf(PlayerBonus::TrapRoom)))};
}

// ---- promotion

bool armyLogic::isCanPromotion(ArmyId armyId) {
  const int own = armyIdBelowWarLevels(armyId.integer());
  const bool isTrap = serviceFunctions::isTrapID(armyId);
  for (const TrainKind& kind : getCanTrainList(barrackOf(armyId)).list) {
    if (!kind.iscantrain() || kind.armyid() <= own) continue;
    if (isTrap ? kind.shiwei() == trapKind(own)
               : armyltCtrl::getArmyTypr(kind.armyid()) == armyltCtrl::getArmyTypr(own))
      return true;
  }
  return false;
}

int armyLogic::PromotionTargets::of(const Value& armyType) const {
  for (int target : {first, second})
    if (target && armyltCtrl::getArmyTypr(target) == armyType.integer()) return target;
  return 0;
}

// A trap can become the highest of its kind, a soldier the highest that the building trains or the
// one below it.
armyLogic::PromotionTargets armyLogic::getPromotionTargets(ArmyId armyId) {
  const int own = armyIdBelowWarLevels(armyId.integer());
  const CanTrainList kinds = getCanTrainList(barrackOf(armyId));
  if (!serviceFunctions::isTrapID(armyId)) {
    if (kinds.maxIndex == 0) return {};
    const int highest = kinds.list[kinds.maxIndex].armyid();
    return {highest, highest - 1};
  }
  int best = 0;
  for (const TrainKind& kind : kinds.list)
    if (kind.iscantrain() && kind.shiwei() == trapKind(own) && kind.armyid() > own)
      best = std::max(best, kind.armyid());
  return {best, 0};
}

armyLogic::PromotionCost armyLogic::getPromotionCost(ArmyId targetId, ArmyId sourceId,
                                                     double count) {
  const auto tenths = [](std::string_view constant) {
    return constantRead::getValueByKey(constant).num(10) / 10;
  };
  const TrainCost target = isCanTrain(barrackOf(targetId), targetId).cost;
  const TrainCost source = isCanTrain(barrackOf(sourceId), sourceId).cost;
  PromotionCost cost;
  for (int i = 1; i <= target._costRes().size(); ++i) {
    const TrainResource own = target._costRes()[i], before = source._costRes()[i];
    // Only resources that both kinds cost are charged.
    const double amount =
        own.resid() == before.resid()
            ? serviceFunctions::getIntPart(
                  (own.rescount() - before.rescount() / tenths("PROMOTE_K1")) * count)
            : 0;
    cost.resources.push_back({own.resid(), amount, own.curcount()});
  }
  const auto own = target._costElitePointInfo(), before = source._costElitePointInfo();
  if (own && before)
    cost.elitePoint = {gIDDef::ELITE_POINT,
                       (own->costElitePoint() - before->costElitePoint()) * count,
                       own->currentElitePoint()};
  cost.seconds = serviceFunctions::getIntPart(count * target._costTime() -
                                              count * source._costTime() / tenths("PROMOTE_K2"));
  return cost;
}

double armyLogic::getPromotionCount() { return sumOf(BUILDID::DRILL_GROUDS, "promoted"); }

// ---- healing

Table armyLogic::getArmyCureCostRes(ArmyId armyId) {
  Table cure;
  for (const auto& [id, count] : pairsOf(armyltCtrl::armyAttr(armyId, ARMY_ATTR::COSTRES).table()))
    cure.push(
        Table{{"resid", id}, {"rescount", count.num() * gConstValue::UNIT_ARMY_CURE_COSTRES}});
  return cure;
}

double armyLogic::wholeCureCost(double sum) {
  constexpr double kNoise = 1e-6;  // rounding error in sums of fractions
  return std::ceil(sum - kNoise);
}

double armyLogic::getArmyCureTime(ArmyId armyId) {
  return hurriedTime(armyltCtrl::armyAttr(armyId, ARMY_ATTR::TRAINING_TIME).num() *
                         gConstValue::UNIT_ARMY_CURE_TIME,
                     PlayerBonus::Healing);
}

armyLogic::HospitalCapacity armyLogic::getHostpitalMaxCapacity() {
  if (module<lordInfoCtrl>().getPlayerBattleGround() == gPlayerBattleGround::PYRAMID)
    return {REGULAR_SEASON_WOUNDARMY_MAX_STR};
  double total = 0;
  for (Building hospital : playerCity().getBuildList().values())
    if (hospital.bid() == BUILDID::HOSTPITAL)
      total += cityltCtrl::buildLvInfo(hospital.bid(), hospital.lv(), "capacity").num();
  return {wholeBelow(total * (1 + bonusOf(PlayerBonus::Beds)))};
}
