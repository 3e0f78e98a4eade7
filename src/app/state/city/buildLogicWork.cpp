// Building, upgrading, unlocking and demolishing: what they need, and whether they may begin.
#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/workPrice.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

namespace {

constexpr ConfigTable builds("build");

Table preconds(BuildingId bid, int lv) {
  Table list;
  const Table conditions = cityltCtrl::buildLvInfo(bid, lv, BUILD_LVINFO::PRECOND).table();
  for (const auto& [needed, level] : pairsOf(conditions)) {
    const int owned = playerCity().getBuildMaxLv(needed).lv;
    Table condition{{"bid", needed}, {"blv", level}, {"isreach", owned >= level.num()}};
    auto cell = playerCity().getBuildCell(needed, {});
    if (cell && cell->info().state() == BUILD_STATE::LOCK) condition.set("reason", "lock");
    list.push(condition);
  }
  return list;
}

bool areReached(const Table& entries) {
  return std::ranges::all_of(entries.values(),
                             [](const Value& e) { return e["isreach"].isTrue(); });
}

// What the level needs, compared with what the player has. Prices in gold include today's discount,
// amounts don't.
BuildData dataOf(BuildingId bid, int lv, bool isUpgrade) {
  Table resources, tools, badges;
  double resourceGold = 0, badgeGold = 0;
  for (const auto& [id, count] : pairsOf(buildLogic::getBuildCosts(bid, lv))) {
    const double needed = count.num(), owned = playerGoods::count(id);
    const double today = isUpgrade ? module<luckyDayActivityCtrl>().getResultCost(
                                         id, needed, gLuckyDayActivityEffectType::BUILD_UPGRADE)
                                   : needed;
    const bool isItem = serviceFunctions::getIDType(id.integer()) == gIDType::ITEM;
    const bool isBadge = gBadgeItemID::isBadge(id.integer());
    (isBadge ? badgeGold : resourceGold) += playerGoods::goldForMissing(id, today);
    (isBadge  ? badges
     : isItem ? tools
              : resources)
        .push(Table{{isItem ? "toolid" : "resid", id},
                    {isItem ? "toolcount" : "rescount", needed},
                    {"curcount", owned},
                    {"isreach", owned >= needed}});
  }
  Table queues;
  for (int qtype : buildLogic::builderQueues())
    if (auto queue = module<queueCtrl>().queryQueue(qtype)) queues.push(*queue);
  const double seconds = buildLogic::getBuildTime(bid, lv);
  return Table{
      {"_retCostRes", resources},
      {"_retPreCond", preconds(bid, lv)},
      {"_retCostTools", tools},
      {"_retCostWEs", badges},
      {"_buildQueueList", queues},
      {"_costtime", seconds},
      {"_resToGold", resourceGold},
      {"_toolToGold", 0},
      {"_WEToGold", badgeGold},
      {"_immediatelyGold",
       resourceGold + badgeGold + serviceFunctions::timeConvertToGold(paidBuildTime(seconds))}};
}

// Whether the player has what the level costs today.
bool isAffordable(BuildingId bid, int lv, bool isUpgrade) {
  const Table costs = buildLogic::getBuildCosts(bid, lv);
  return playerGoods::hasList(isUpgrade ? module<luckyDayActivityCtrl>().getResultCosts(
                                              costs, gLuckyDayActivityEffectType::BUILD_UPGRADE)
                                        : costs);
}

buildLogic::BuildAbility abilityOf(BuildingId bid, int lv, bool isAllowed, bool needsData,
                                   bool isUpgrade = false) {
  if (lv > cityltCtrl::buildAttr(bid, BUILD_ATTR::MAXLV).integer()) return {};
  const bool isPossible =
      isAllowed && areReached(preconds(bid, lv)) && isAffordable(bid, lv, isUpgrade);
  // The city asks this for every building in sight, without needing the data, so it has to be fast.
  if (!needsData) return {isPossible, {}};
  return {isPossible, dataOf(bid, lv, isUpgrade)};
}

bool hasFewerThanAllowed(BuildingId bid) {
  return playerCity().getBuildCount(bid) <
         cityltCtrl::buildAttr(bid, BUILD_ATTR::BMAXCOUNT).integer();
}

// Whether a builder is free for the whole duration of the work, as a gErrDef code.
std::string_view builderFor(int mode, const BuildData& data) {
  if (mode == OPERATE_MODE::IMMEDIATELY || mode == OPERATE_MODE::FREE) return gErrDef::Err_None;
  return buildLogic::getIdleBuildQueue().errorFor(data._costtime());
}

}  // namespace

double buildLogic::getBuildTime(BuildingId bid, int lv) {
  return std::round(hurriedTime(cityltCtrl::buildLvInfo(bid, lv, BUILD_LVINFO::COSTTIME).num(),
                                PlayerBonus::Building));
}

Table buildLogic::getBuildCosts(BuildingId bid, int lv) {
  return reducedCosts(cityltCtrl::buildLvInfo(bid, lv, BUILD_LVINFO::COSTRES).table(),
                      bonusOf(PlayerBonus::BuildingCosts));
}

double buildLogic::getDemolishTime(BuildingId bid, int lv) {
  return getBuildTime(bid, lv) * gConstValue::BUILD_DEMOLISH_TIME_COEFFICIENT;
}

bool buildLogic::arePrecondsReached(BuildingId bid, int lv) {
  return areReached(preconds(bid, lv));
}

buildLogic::BuildAbility buildLogic::isCanBuild(BuildingId bid, bool needsData) {
  return abilityOf(bid, 1, hasFewerThanAllowed(bid), needsData);
}

buildLogic::BuildAbility buildLogic::isCanUpgrade(BuildingId bid, PlotId iid, const Value& lv,
                                                  bool needsData) {
  auto cell = playerCity().getBuildCell(bid, iid);
  if (!cell) return {};
  // A damaged saved game may contain any level.
  const int next =
      lv.isNothing() ? std::min(cell->info().lv(), CASTLE_MAXLV_WAR) + 1 : lv.integer();
  return abilityOf(bid, next, cell->info().state() == BUILD_STATE::NORMAL, needsData, true);
}

buildLogic::BuildAbility buildLogic::isCanUnLock(BuildingId bid, PlotId iid, bool needsData) {
  auto cell = playerCity().getBuildCell(bid, iid);
  if (!cell) return {};
  BuildAbility can = abilityOf(bid, 1, cell->info().state() == BUILD_STATE::LOCK, needsData);
  // A building is unlocked at once and without a builder, so busy builders don't matter.
  if (can.data) {
    can.data->_costtime(0);
    can.data->_buildQueueList(Table());
  }
  return can;
}

std::string_view buildLogic::build(int slotIndex, int mode, const BuildData& data, BuildingId bid) {
  if (playerCity().findBySlot(slotIndex)) return gErrDef::Err_INDEX_HAVE_BUILD;
  return areReached(data._retPreCond()) ? builderFor(mode, data) : gErrDef::Err_PRECOND_NOT_REACH;
}

std::string_view buildLogic::upgrade(int slotIndex, int mode, const BuildData& data, bool isFree,
                                     BuildingId bid) {
  auto building = playerCity().findBySlot(slotIndex);
  if (!building || building->bid() != bid.num()) return gErrDef::Err_INDEX_NOT_MATCH;
  if (building->state() != BUILD_STATE::NORMAL) return gErrDef::Err_BUILDSTATE_NOT_NORMAL;
  if (!areReached(data._retPreCond())) return gErrDef::Err_PRECOND_NOT_REACH;
  return builderFor(isFree ? OPERATE_MODE::FREE : mode, data);
}

std::string_view buildLogic::isCanDemolish(BuildingId bid, PlotId iid) {
  auto cell = playerCity().getBuildCell(bid, iid);
  if (!cell) return gErrDef::Err_BUILD_NOT_FOUND;
  if (!cityltCtrl::buildAttr(bid, BUILD_ATTR::ISDEMOLISH).num())
    return gErrDef::Err_BUILD_CANNOT_DEMOLISH;
  if (cell->info().state() != BUILD_STATE::NORMAL) return gErrDef::Err_BUILDSTATE_NOT_NORMAL;
  return getIdleBuildQueue().errorFor(getDemolishTime(bid, cell->info().lv()));
}

Table buildLogic::getCanBuildList(int buildType) {
  Table possible, others;
  for (const Table::Entry& e : builds.rows()) {
    const Value bid = e.value[BUILD_ATTR::BID];
    if (e.value[BUILD_ATTR::BTYPE].num() != buildType || !e.value[BUILD_ATTR::ISBUILD].num())
      continue;
    const bool canBuild = hasFewerThanAllowed(bid) && arePrecondsReached(bid, 1);
    (canBuild ? possible : others).push(Table{{"bid", bid}, {"iscanbuild", canBuild}});
  }
  for (const Value& other : others.values()) possible.push(other);
  return possible;
}

bool buildLogic::getOutBuildIsResBuild(BuildingId bid) {
  return !cityltCtrl::buildLvInfo(bid, 1, "resId").isNothing();
}

std::array<int, 2> buildLogic::builderQueues() {
  using namespace gQueueTypeDef;
  return gzym() ? std::array{zym_free_build_queue, zym_charge_build_queue}
                : std::array{free_build_queue, charge_build_queue};
}

buildLogic::IdleBuilder buildLogic::getIdleBuildQueue() {
  constexpr double kEndless = 1e12;
  const auto [first, second] = builderQueues();
  queueCtrl& queues = module<queueCtrl>();
  if (!queues.queryQueue(first)) return {first, kEndless};
  if (queues.queryQueue(second)) return {};
  if (playerCity().isVipSecondBuildQueueAvailable()) return {second, kEndless};
  auto contract = playerCity().queryQueue(gQueueTypeDef::charge_build_queue);
  // Returns the second builder even without a contract, or with one that ends soon: the player can
  // hire this builder, or extend the contract.
  return {second, contract ? contract->getRemainTime() : 0};
}

std::string_view buildLogic::IdleBuilder::errorFor(double workSeconds) const {
  if (!qtype) return gErrDef::Err_QUEUE_BUSY;
  return seconds < workSeconds ? gErrDef::Err_CHARGE_QUEUE_TIME_NOT_REACH : gErrDef::Err_None;
}

double buildLogic::getFreeSpeedUpTime() {
  return vipLocalData::getFreeTime(module<vipCtrl>().getCurrentVipLv());
}

std::optional<int> buildLogic::getQueueType(BuildingId bid, PlotId iid) {
  auto cell = playerCity().getBuildCell(bid, iid);
  auto queue = cell ? playerCity().buildQueueOn(cell->info()) : std::nullopt;
  return queue ? std::optional(queue->qtype()) : std::nullopt;
}
