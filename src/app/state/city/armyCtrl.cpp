#include "app/state/city/armyCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/specialSoldierDef.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/city/endedWorks.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/city/specialSoldierltCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/city/troopWorks.h"
#include "app/state/city/workPrice.h"
#include "app/state/items/goodsKeeper.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"

PLAYER_MODULE(armyCtrl);

namespace {

constexpr int kFirstEvolution = 27110;  // the first technology that evolves a soldier
// Special soldiers have ranks with stages. Each level that one of their skills gains is a stage.
constexpr int kTopRank = 6, kStagesOfRank = 6;

double sum(const Table& counts) {
  double sum = 0;
  for (const Table::Entry& e : counts) sum += e.value.num();
  return sum;
}

void addCounts(Table& all, const Table& more) {
  for (const Table::Entry& e : more) all.setById(e.key, all.byId(e.key).num() + e.value.num());
}

Table countsOut() {
  Table out;
  for (const ArmyOut* army : FeatureEntry<ArmyOut>::all()) addCounts(out, army->getCounts());
  return out;
}

// The soldiers being healed or promoted.
Table countsInWorks() {
  Table all;
  if (const auto healing = module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_queue))
    all = healing->data()["army"].table().copy();
  if (const auto drill = module<queueCtrl>().queryQueue(gQueueTypeDef::drill_promote_army))
    addCounts(all, Table{{drill->data()["sourceid"].text(), drill->data()["armycount"]}});
  return all;
}

Table army() { return records("army"); }
Table counts(int opType) {
  return army()[opType == gArmyOpType::wounded ? "wounded" : "troops"].table();
}

const FeatureEntry<GoodsKeeper> ofTroops({[](int id) {
  if (id == gIDDef::ELITE_POINT) return module<armyCtrl>().getElitePoint();
  // Also true for elite soldiers and traps, which isArmyID leaves out.
  const bool isTroop = bool(armyltCtrl::getArmyTypr(id));
  return isTroop ? module<armyCtrl>().getArmyCount(id, gArmyOpType::normal) : 0;
}});

}  // namespace

// ---- counts

double armyCtrl::getArmyCount(ArmyId armyId, int opType) const {
  if (opType == gArmyOpType::all)
    return getArmyCount(armyId, gArmyOpType::normal) + getArmyCount(armyId, gArmyOpType::wounded) +
           countsOut().byId(armyId).num();
  if (serviceFunctions::isTrapID(armyId) && opType == gArmyOpType::normal)
    return getTrapList().byId(armyId).num();
  return counts(opType).byId(armyId).num();
}

Table armyCtrl::getArmyIDList() const {
  Table all;
  for (const Table& some : {counts(gArmyOpType::normal), getWoundedArmy(), countsOut()})
    addCounts(all, some);
  Table ids;
  for (const Table::Entry& e : all)
    if (e.value.num() > 0) ids.push(Value(e.key).num());
  return ids;
}

Table armyCtrl::getTrapList() const { return army()["traps"].table(); }
Table armyCtrl::getWoundedArmy() const { return counts(gArmyOpType::wounded); }
Table armyCtrl::getFighters() const {
  Table all = countsOut();
  addCounts(all, counts(gArmyOpType::normal));
  return all;
}
double armyCtrl::getTotalArmyCount() const {
  double count = sum(getFighters()) + getTotalWoundedArmyCount();
  for (const ArmyOut* army : FeatureEntry<ArmyOut>::all()) count += sum(army->getWounded());
  for (const Table::Entry& e : countsInWorks())
    if (!serviceFunctions::isTrapID(e.key)) count += e.value.num();
  return count;
}
double armyCtrl::getTotalWoundedArmyCount() const { return sum(getWoundedArmy()); }
double armyCtrl::getTrapTotalCount() const {
  return sum(getTrapList()) + getCountInWorks(gArmyType::trap);
}

double armyCtrl::getCountInWorks(int armyType) const {
  double count = 0;
  for (const Table::Entry& e : countsInWorks())
    if (armyltCtrl::getArmyTypr(e.key) == armyType) count += e.value.num();
  return count;
}

double armyCtrl::getTotalArmyCostFood() const {
  double food = 0;
  for (const Table::Entry& e : getFighters())
    food += e.value.num() * armyltCtrl::armyAttr(e.key, ARMY_ATTR::COSTFOOD).num();
  return food * std::max(0.0, 1 - bonusOf(PlayerBonus::ArmyFood));
}

// ---- special soldiers

std::optional<ArmySpecialInfo> armyCtrl::getArmySpecialInfo(ArmyId armyId) const {
  const std::optional<SpecialSoldier> soldier = specialSoldierltCtrl::getSpecialInfo(armyId);
  const technologyCtrl& research = module<technologyCtrl>();
  const auto levelOf = [&research](TechnologyId tid) {
    const std::optional<Technology> technology = research.getTechnoDataByID(tid);
    return technology ? technology->currentLevel() : 0;
  };
  if (!soldier || levelOf(soldier->technologyID()) < 1) return {};
  int learnt = 0;
  for (const Value& skill : soldier->attributesID().values()) learnt += levelOf(skill);
  const int star = std::min(1 + learnt / kStagesOfRank, kTopRank);
  return Table{{"star", star}, {"stage", star < kTopRank ? learnt % kStagesOfRank : 0}};
}

// Evolving a soldier needs a college of level `needed`, which only a castle of that level allows.
// Players who evolved a soldier in an older saved game, when less was needed, keep access.
armyCtrl::Opening armyCtrl::isOpenSpecial() const {
  using namespace gSpecialSoldierType;
  const int needed = collegeDesRead::row(kFirstEvolution)["collegeLv"].integer();
  bool isOpen = playerCity().getCastleLv() >= needed;
  for (int kind : {infantry, archer, cavalry, charists})
    isOpen |= getArmySpecialInfo(specialSoldierltCtrl::getSpecialListByType(kind)[1].armyID())
                  .has_value();
  return {isOpen, needed};
}

// ---- training

std::optional<Table> armyCtrl::getTrainArmy(BuildingId bid) const {
  auto qtype = buildDescribeRead::getQueueType(bid);
  auto queue = qtype ? module<queueCtrl>().queryQueue(*qtype) : std::nullopt;
  return queue ? std::optional(queue->data()) : std::nullopt;
}

std::optional<int> armyCtrl::getCurAidMaxTrain(ArmyId armyId) const {
  Value cap = army()["maxTrain"].table().byId(armyId);
  return cap.isNothing() ? std::nullopt : std::optional(cap.integer());
}

void armyCtrl::clearMaxTrain() {
  if (army().has("maxTrain")) forgetMaxTrain();
}
double armyCtrl::getElitePoint() const { return army()["elitePoint"].num(); }
Table armyCtrl::getSingleAddInfo() const { return army()["singleAdd"].table(); }

std::optional<double> armyCtrl::getCuringArmyCount() const {
  auto queue = module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_queue);
  return queue ? std::optional(sum(queue->data()["army"].table())) : std::nullopt;
}

double armyCtrl::getHostpitalPyramidWarCDQueueTime() const {
  auto queue = module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_pyramidwar_cd_queue);
  return queue ? queue->getRemainTime() : 0;
}

// ---- formations

int armyCtrl::getTroopCompileLimit() const {
  return vipLocalData::getArmyCompileCount(module<vipCtrl>().getCurrentVipLv());
}

std::optional<std::string> armyCtrl::getArmyCompileName(int n) const {
  Value name = army()["compiles"].table().byId(n)["name"];
  return name.isNothing() ? std::nullopt : std::optional(name.text());
}

// ---- requests

// The price in gold that the player is shown.
static double priceOf(const troopWorks::Work& work, int mode) {
  return workPrice(work.costs, work.seconds, mode, true);
}

// Training is a promotion without a source troop.
Request armyCtrl::trainArmyReq(int bid, int armyId, double count, int mode) {
  return promotionArmyReq(bid, armyId, count, mode, 0);
}

Request armyCtrl::promotionArmyReq(int bid, int targetId, double count, int mode, int sourceId) {
  const troopWorks::Work work = troopWorks::training(targetId, sourceId, count);
  const auto qtype = buildDescribeRead::getQueueType(bid);
  const bool isBusy = qtype && module<queueCtrl>().queryQueue(*qtype);
  return promote(bid, targetId, count, mode, sourceId, endedWorks(qtype.value_or(0), mode),
                 priceOf(work, mode), isBusy);
}

Request armyCtrl::cureWoundedArmyReq(const Table& countsById, int mode) {
  return cure(countsById, mode, endedWorks(gQueueTypeDef::hostpital_queue, mode),
              priceOf(troopWorks::healing(countsById), mode));
}
