#include "app/state/city/cityBase.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/playerHooks.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/base/putOff.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

namespace {

constexpr double kBoostTime = 86400;
constexpr double kFirstHarvest = 1800;

// The protected amount of a resource has an id of its own.
int idOfSafe(int id) {
  switch (id) {
    case gIDDef::FOOD_SAFE:
      return gIDDef::FOOD;
    case gIDDef::WOOD_SAFE:
      return gIDDef::WOOD;
    case gIDDef::IRON_SAFE:
      return gIDDef::IRON;
    case gIDDef::MITHRIL_SAFE:
      return gIDDef::MITHRIL;
    case gIDDef::CRYSTAL_SAFE:
      return gIDDef::CRYSTAL;
    default:
      return 0;
  }
}

int buildQueueOf(bool isCharged) {
  using namespace gQueueTypeDef;
  if (gzym()) return isCharged ? zym_charge_build_queue : zym_free_build_queue;
  return isCharged ? charge_build_queue : free_build_queue;
}

int busyStateOf(const Queue& queue) {
  if (queue.qtype() == gQueueTypeDef::technology_upgrade_queue) return BUILD_STATE::STUDYING;
  if (queue.qtype() == gQueueTypeDef::hostpital_queue) return BUILD_STATE::TREATING;
  const Table data = queue.data();
  if (!data.has("armyid")) return BUILD_STATE::NORMAL;
  if (data.has("sourceid")) return BUILD_STATE::PROMOTIONING;
  return serviceFunctions::isTrapID(data["armyid"]) ? BUILD_STATE::TRAP_BUILDING
                                                    : BUILD_STATE::TRAINING;
}

}  // namespace

cityBase& playerCity() {
  if (gzym()) return module<zym_cityCtrl>();
  return module<cityCtrl>();
}

void Building::requestAllianceHelp() const {
  if (auto queue = playerCity().buildQueueOn(*this))
    module<allianceHelp>().reqHelpQueue(queue->qtype());
}

cityBase::cityBase(std::string_view buildings)
    : city_(realm("city")), buildings_(city_[buildings].table()) {
  newPlayerFlag = city_["newPlayerFlag"].integer();
  prepareBuildings();
  module<queueCtrl>();  // from now on its queues end in time
}

// Tiles have no numbers of their own, and every store begins somewhat filled.
void cityBase::prepareBuildings() {
  const double now = serviceFunctions::systemTime();
  for (Building building : buildings_.values()) {
    if (!building.table.has("index")) building.index(building.dynamicId());
    if (!building.table.has("harvestTime"))
      building.harvestTime(now - kFirstHarvest * (1 + building.iid()));
  }
}

// ---- stores

double cityBase::getResCount(const Value& resId) const {
  if (int id = idOfSafe(resId.integer())) return getSafeRes(id);
  return city_["stocks"].table().byId(resId).num();
}

double cityBase::getSafeRes(const Value& resId) const {
  const double room = city_["protected"].table().byId(resId).num();
  return std::min(getResCount(resId), wholeBelow(room * (1 + bonusOf(PlayerBonus::SafeStores))));
}

double cityBase::getNormalRes(const Value& resId) const {
  return getResCount(resId) - getSafeRes(resId);
}

double cityBase::getResCapacityByResID(const Value& resId) const {
  return city_["capacity"].table().byId(resId).num();
}

bool cityBase::isMaxRes(const Value& resId, double addcount, const Value& source) const {
  double gained = getDailyResLimit(resId, source) - getLeftDayMaxRes(resId);
  return addcount > getLeftTotalMaxRes(resId) ||
         gained + addcount > getDailyResLimit(resId, source);
}

double cityBase::getDailyResLimit(const Value& resId, const Value& source) const {
  return gConstValue::RES_MAX_EVERYDAY;
}

double cityBase::getLeftDayMaxRes(const Value& resId) const {
  return std::max(0.0, gConstValue::RES_MAX_EVERYDAY - gainedToday().byId(resId).num());
}

Table cityBase::gainedToday() const {
  bool isToday = serviceFunctions::isSameDayByServerTimeZone(city_["gainTime"].num());
  return isToday ? city_["gainedToday"].table() : Table();
}

double cityBase::getLeftTotalMaxRes(const Value& resId) const {
  return std::max(0.0, double(gConstValue::RES_MAX_TOTAL) - getResCount(resId));
}

void cityBase::addRes(const Value& resId, double count) {
  if (count == 0) return;
  Value id = idOfSafe(resId.integer()) ? Value(idOfSafe(resId.integer())) : resId;
  city_["stocks"].table().setById(id, std::max(0.0, getResCount(id) + count));
  if (count > 0) {
    Table gained = gainedToday();
    gained.setById(id, gained.byId(id).num() + count);
    city_.set("gainedToday", gained);
    city_.set("gainTime", serviceFunctions::systemTime());
  }
  announce("MESSAGE_RESOURCE_UPDATE");
}

void cityBase::consumeArmyFood(double count) {
  addRes(gIDDef::FOOD, -std::min(count, getResCount(gIDDef::FOOD)));
}

void cityBase::ResCalculate::initArmyCostFood() {
  costFood = module<armyCtrl>().getTotalArmyCostFood();
}

// ---- buildings

std::optional<Building> cityBase::find(const Value& bid, const Value& iid) const {
  for (const Value& value : buildings_.values()) {
    Building building = value;
    if (building.bid() == bid.num() && (iid.isNothing() || building.iid() == iid.num()))
      return building;
  }
  return {};
}

std::optional<Building> cityBase::findMeant(const Value& bid, const Value& iid,
                                            const Value& dynamicId) const {
  const double unique = dynamicId.num(iid.num());
  for (const Value& value : buildings_.values())
    if (Building building = value; unique > 0 && building.dynamicId() == unique &&
                                   (bid.isNothing() || building.bid() == bid.num()))
      return building;
  auto building = iid.isNothing() ? std::nullopt : find(bid, iid);
  if (!building) building = find(bid, getBuildMaxLv(bid).iid);
  return building ? building : find(bid, {});
}

std::optional<Building> cityBase::findBySlot(int index) const {
  for (const Value& building : buildings_.values())
    if (Building(building).index() == index) return Building(building);
  return {};
}

int cityBase::getBuildCount(const Value& bid) const {
  return int(std::ranges::count_if(buildings_.values(),
                                   [&](const Value& b) { return b["bid"].num() == bid.num(); }));
}

cityBase::MaxLv cityBase::getBuildMaxLv(const Value& bid) const {
  MaxLv max;
  for (const Value& value : buildings_.values()) {
    Building building = value;
    if (building.bid() == bid.num() && building.lv() > max.lv)
      max = {building.lv(), building.iid()};
  }
  return max;
}

cityBase::ProperBuild cityBase::getProperBuildIdWhichCanUpgrade() const {
  for (const Value& value : buildings_.values()) {
    Building building = value;
    if (building.state() != ZYM_BUILD_STATE::NORMAL ||
        building.lv() >= getBuildMaxUnlockLv(building.bid()))
      continue;
    if (playerGoods::hasList(buildLogic::getBuildCosts(building.bid(), building.lv() + 1)))
      return {building.bid(), building.dynamicId(), building.iid(), building.lv()};
  }
  return {};
}

int cityBase::getBuildMaxUnlockLv(const Value& bid) const {
  int highest = cityltCtrl::buildAttr(bid, BUILD_ATTR::MAXLV).integer();
  return bid.num() == BUILDID::CASTLE ? highest : std::min(highest, getCastleLv());
}

int cityBase::getCastleLv() const { return getBuildMaxLv(BUILDID::CASTLE); }

bool cityBase::isInAlliance() const { return module<realmWorld>().own().minfo().aid() != 0; }

CityTile cityBase::getCurCityPos() const {
  Table uinfo = module<realmWorld>().own().uinfo().table;
  return {uinfo["x"].integer(), uinfo["y"].integer()};
}

void cityBase::updateCityPos(CityTile pos) {
  Table uinfo = module<realmWorld>().own().uinfo().table;
  uinfo.set("x", pos.x);
  uinfo.set("y", pos.y);
}

bool cityBase::isEventCompleted(const Value& eventId) const {
  return placeOfId(city_["completedEvents"].table(), eventId) > 0;
}

Value cityBase::getRescueEventId() const {
  Value event = city_["rescueEvent"];
  return isEventCompleted(event) ? Value() : event;
}

// ---- work on buildings

std::optional<Queue> cityBase::buildQueueOn(const Building& building) const {
  for (bool isCharged : {false, true}) {
    auto queue = module<queueCtrl>().queryQueue(buildQueueOf(isCharged));
    if (queue && queue->data()["bid"].num() == building.bid() &&
        queue->data()["iid"].num() == building.iid())
      return queue;
  }
  return {};
}

cityBase::IdleQueue cityBase::idleBuildQueue(double seconds) const {
  queueCtrl& queues = module<queueCtrl>();
  if (!queues.queryQueue(buildQueueOf(false))) return {buildQueueOf(false), gErrDef::Err_None};
  int second = buildQueueOf(true);
  if (queues.queryQueue(second)) return {0, gErrDef::Err_QUEUE_BUSY};
  if (module<buffCtrl>().isBuffOpen(gConstValue::RECHARGE_BUILD_BUFF_ID))
    return {second, gErrDef::Err_None};
  auto contract = queues.queryQueue(gQueueTypeDef::zym_build_tracker_time);
  if (!contract) return {0, gErrDef::Err_QUEUE_BUSY};
  if (contract->getRemainTime() < seconds) return {0, gErrDef::Err_CHARGE_QUEUE_TIME_NOT_REACH};
  return {second, gErrDef::Err_None};
}

std::string_view cityBase::beginWork(Building building, int operateType, int operateMode) {
  int next = building.lv() + 1;
  if (next > cityltCtrl::buildAttr(building.bid(), BUILD_ATTR::MAXLV).integer())
    return gErrDef::Err_BUILD_LEVEL_MAC;
  if (building.state() != BUILD_STATE::NORMAL) return gErrDef::Err_BUILDSTATE_NOT_NORMAL;
  if (!buildLogic::arePrecondsReached(building.bid(), next)) return gErrDef::Err_PRECOND_NOT_REACH;
  Table costs = buildLogic::getBuildCosts(building.bid(), next);
  double seconds = buildLogic::getBuildTime(building.bid(), next);

  if (operateType == BUILD_OPERATE_TYPE::UPGRADE)
    costs = module<luckyDayActivityCtrl>().getResultCosts(
        costs, gLuckyDayActivityEffectType::BUILD_UPGRADE);

  bool isAtOnce = operateMode == OPERATE_MODE::IMMEDIATELY || operateMode == OPERATE_MODE::FREE;
  IdleQueue idle{0, gErrDef::Err_None};
  if (!isAtOnce) idle = idleBuildQueue(seconds);
  if (idle.error != gErrDef::Err_None) return idle.error;
  std::string_view error = playerGoods::payWork(costs, seconds, operateMode);
  if (error != gErrDef::Err_None) return error;
  tellDeed(PlayerDeed::Build);

  if (isAtOnce) {
    finishWork(building, operateType);
    announceWorkEnd(building, operateType);
  } else {
    bool isNew = operateType == BUILD_OPERATE_TYPE::BUILD;
    startWork(building, operateType, isNew ? BUILD_STATE::BUILDING : BUILD_STATE::UPGRADEING,
              idle.qtype, seconds, costs);
  }
  return gErrDef::Err_None;
}

std::string_view cityBase::beginDemolition(Building building) {
  if (building.state() != BUILD_STATE::NORMAL) return gErrDef::Err_BUILDSTATE_NOT_NORMAL;
  double seconds = buildLogic::getDemolishTime(building.bid(), building.lv());
  IdleQueue idle = idleBuildQueue(seconds);
  if (idle.error == gErrDef::Err_None)
    startWork(building, BUILD_OPERATE_TYPE::DEMOLISH, BUILD_STATE::DEMOLISHING, idle.qtype, seconds,
              {});
  return idle.error;
}

void cityBase::startWork(Building building, int operateType, int state, int qtype, double seconds,
                         const Table& costs) {
  building.state(state);
  module<queueCtrl>().start(qtype, seconds,
                            {{"bid", building.bid()},
                             {"build_type", building.bid()},
                             {"iid", building.iid()},
                             {"optype", operateType},
                             {"costRes", costs}});
  announce("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK",
           {{"bid", building.bid()}, {"iid", building.iid()}});
}

void cityBase::finishWork(Building building, int operateType) {
  if (operateType == BUILD_OPERATE_TYPE::DEMOLISH) return removeBuilding(building);
  building.lv(building.lv() + 1);
  building.state(BUILD_STATE::NORMAL);
  if (building.bid() == BUILDID::CASTLE)
    module<realmWorld>().own().uinfo().cityLevel(building.lv());
}

void cityBase::endBuildQueue(const Queue& queue, bool isCancelled) {
  Table data = queue.data();
  auto building = find(data["bid"], data["iid"]);
  if (!building) return;
  int operateType = data["optype"].integer();
  if (!isCancelled) {
    finishWork(*building, operateType);
  } else {
    building->state(BUILD_STATE::NORMAL);
    Table costs = data["costRes"].table();
    for (int i = 1; i < costs.size(); i += 2)
      playerGoods::gain(costs[i], std::floor(costs[i + 1].num() *
                                             gConstValue::CANCEL_BUILD_UPGRADE_BACKRES_RATE));
    if (operateType == BUILD_OPERATE_TYPE::BUILD) removeBuilding(*building);
  }
  announceWorkEnd(*building, isCancelled ? QUEUE_OPERATE_TYPE::CANCLE : operateType);
}

void cityBase::announceWorkEnd(const Building& building, int operateType) {
  Table place{{"bid", building.bid()}, {"iid", building.iid()}};
  announce("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", place.copy());
  place.set("optype", operateType);
  announce("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", place);
}

void cityBase::followQueue(const Queue& queue, bool isRunning) {
  const int busy = busyStateOf(queue);
  if (gzym() || busy == BUILD_STATE::NORMAL) return;
  const int bid = busy == BUILD_STATE::STUDYING ? BUILDID::COLLEGE : queue.data()["bid"].integer();
  for (Building building : buildings_.values())
    if (building.bid() == bid && building.state() == (isRunning ? BUILD_STATE::NORMAL : busy))
      building.state(isRunning ? busy : BUILD_STATE::NORMAL);
}

void cityBase::removeBuilding(const Building& building) {
  for (int i = 1; i <= buildings_.size(); ++i)
    if (buildings_[i].table() == building.table) return void(buildings_.remove(i));
}

Request cityBase::exchangePlacesReq(const Building& one, const Building& other) {
  return putOff("cityBase.exchangePlacesReq", std::tie(one, other),
                [this](const Building& one, const Building& other) {
                  for (const char* place : {"index", "x", "y"}) {
                    Value first = one.table[place];
                    Table(one.table).set(place, other.table[place]);
                    Table(other.table).set(place, first);
                  }
                  answer("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK");
                });
}

Request cityBase::moveToSlotReq(const Building& building, int slotIndex) {
  return putOff("cityBase.moveToSlotReq", std::tie(building, slotIndex),
                [this](const Building& building, int slotIndex) {
                  if (findBySlot(slotIndex)) return refuse(gErrDef::Err_INDEX_HAVE_BUILD);
                  Table(building.table).set("index", slotIndex);
                  answer("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK");
                });
}

void cityBase::hireBuilder(int count) {
  if (count < 1) return refuse(gErrDef::Err_ILLEGAL_PARAMS);
  if (!playerGoods::pay(gIDDef::GOLD, double(count) * gConstValue::OPEN_BUILD_CHARGE_QUEUE_GOLD))
    return refuse(gErrDef::Err_GOLD_NOT_REACH);
  module<queueCtrl>().extend(gQueueTypeDef::zym_build_tracker_time,
                             double(count) * gConstValue::OPEN_BUILD_CHARGE_QUEUE_TIME);
  answer("MESSAGE_BUILDER_OPEN");
}

double cityBase::boostGold(const Value& bid, int lv) {
  return cityltCtrl::buildLvInfo(bid, lv, "addOutputCostGold").num();
}

void cityBase::boost(const std::vector<Boost>& boosts) {
  Table costs;  // counts by item
  double gold = 0;
  for (const Boost& one : boosts) {
    if (!one.building) return refuse(gErrDef::Err_BUILD_NOT_FOUND);
    if (one.exchangeMode != BUILD_EXCHANGE_MODE::TOOLS) {
      gold += boostGold(one.building->bid(), one.building->lv());
      continue;
    }
    const int tool = boostTool(one.building->bid());
    costs.setById(tool, costs.byId(tool).num() + 1);
  }
  for (const Table::Entry& cost : costs)
    if (playerGoods::count(cost.key) < cost.value.num())
      return refuse(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
  if (!playerGoods::pay(gIDDef::GOLD, gold)) return refuse(gErrDef::Err_GOLD_NOT_REACH);
  for (const Table::Entry& cost : costs) playerGoods::pay(cost.key, cost.value.num());
  const double now = serviceFunctions::systemTime();
  for (const Boost& one : boosts)
    Building(*one.building).boostUntil(std::max(one.building->boostUntil(), now) + kBoostTime);
  answer("MESSAGE_MAINCITYVIEW_RES_ADDITION_CHANGED");
}

// ---- production

int cityBase::boostTool(const Value& bid) {
  switch (bid.integer()) {
    case BUILDID::SAWMILL:
      return 501401;
    case BUILDID::IRON_MINE:
      return 501601;
    case BUILDID::STEEL:
      return 501701;
    default:
      return 501501;
  }
}

double cityBase::boostTools(const Value& bid) const { return playerGoods::count(boostTool(bid)); }

double cityBase::harvestOf(const Building& building) const {
  const double now = serviceFunctions::systemTime();
  const double room = cityltCtrl::buildLvInfo(building.bid(), building.lv(), "capacity").num();
  const buildLogic::ResOutput made =
      buildLogic::getResOutputHour(building.bid(), building.lv(), building.iid());
  const double hours = std::max(0.0, now - building.harvestTime()) / 3600;
  const double boosted =
      std::clamp(building.boostUntil() - building.harvestTime(), 0.0, hours * 3600) / 3600;
  const double lasting = made.total - made.baseoutput * (made.add_tool - 1);
  return std::floor(std::min(room, lasting * hours + made.baseoutput * boosted));
}

Request cityBase::harvestReq(const Building& building) {
  return putOff("cityBase.harvestReq", std::tie(building), [this](const Building& building) {
    const double count = harvestOf(building);
    if (count <= 0) return answer();
    const Value resId = cityltCtrl::buildLvInfo(building.bid(), building.lv(), "resId");
    Building(building).harvestTime(serviceFunctions::systemTime());
    addRes(resId, count);
    answer(
        "MESSAGE_MAINCITYVIEW_ADD_HARVEST_FLOATING",
        {{"index", building.index()}, {"bid", building.bid()}, {"resId", resId}, {"count", count}});
  });
}

// ---- requests

Request cityBase::sendLeftCanGetResByUid(const Value& uid) {
  return putOff("cityBase.sendLeftCanGetResByUid", std::tie(uid), [this](const Value& uid) {
    auto lord = module<realmWorld>().lord(uid);
    if (!lord) {
      return answer("MESSAGE_MARKET_REQ_OTHERINFO_BACK", {{"err", gErrDef::Err_UID_NOT_LEGAL}},
                    uid);
    }
    // A small city can't take in much.
    double room = 250000.0 * lord->uinfo().cityLevel();
    Table left;
    for (int id : {gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::MITHRIL})
      left.set(std::to_string(id), room);
    answer("MESSAGE_MARKET_REQ_OTHERINFO_BACK", {{"leftCanGetRes", left}}, uid);
  });
}
