#include "app/state/city/cityBase.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/safeResources.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildingEntity.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/items/goodsKeeper.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"

namespace {

Table city() { return records("city"); }

const FeatureEntry<GoodsKeeper> ofStores({[](int id) { return playerCity().getResCount(id); }});

}  // namespace

cityBase& playerCity() {
  if (gzym()) return module<zym_cityCtrl>();
  return module<cityCtrl>();
}

void Building::requestAllianceHelp() const {
  if (auto qtype = module<cityBuildMgr>().entityOf(*this)->getQueueType())
    module<allianceHelp>().reqHelpQueue(*qtype);
}

// ---- stores

double cityBase::getResCount(ResourceId resId) const {
  const int id = resId.integer(), whole = wholeResource(id);
  if (whole != id) return getSafeRes(whole);
  return city()["stocks"].table().byId(resId).num();
}

double cityBase::getSafeRes(ResourceId resId) const {
  return std::min(getResCount(resId), city()["protected"].table().byId(resId).num() +
                                          buildLogic::getDepotRoom(resId).total);
}

double cityBase::getNormalRes(ResourceId resId) const {
  return getResCount(resId) - getSafeRes(resId);
}

double cityBase::getResCapacityByResID(ResourceId resId) const {
  return city()["capacity"].table().byId(resId).num();
}

bool cityBase::isMaxRes(ResourceId resId, double addcount, const Value& source) const {
  double gained = getDailyResLimit(resId, source) - getLeftDayMaxRes(resId);
  return addcount > getLeftTotalMaxRes(resId) ||
         gained + addcount > getDailyResLimit(resId, source);
}

double cityBase::getDailyResLimit(ResourceId resId, const Value& source) const {
  return gConstValue::RES_MAX_EVERYDAY;
}

double cityBase::getLeftDayMaxRes(ResourceId resId) const {
  return std::max(0.0, gConstValue::RES_MAX_EVERYDAY - gainedToday().byId(resId).num());
}

Table cityBase::gainedToday() const {
  bool isToday = serviceFunctions::isSameDayByServerTimeZone(city()["gainTime"].num());
  return isToday ? city()["gainedToday"].table() : Table();
}

double cityBase::getLeftTotalMaxRes(ResourceId resId) const {
  return std::max(0.0, double(gConstValue::RES_MAX_TOTAL) - getResCount(resId));
}

void cityBase::consumeArmyFood(double count) { eat(count); }

void cityBase::ResCalculate::initArmyCostFood() {
  costFood = module<armyCtrl>().getTotalArmyCostFood();
}

// ---- buildings

Table cityBase::getBuildList() const { return city()[buildings_].table(); }

std::optional<Building> cityBase::find(BuildingId bid, PlotId iid) const {
  for (const Value& value : getBuildList().values()) {
    Building building = value;
    if (building.bid() == bid.num() && (iid.isNothing() || building.iid() == iid.num()))
      return building;
  }
  return {};
}

std::optional<Building> cityBase::findMeant(BuildingId bid, PlotId iid,
                                            OwnBuildingId dynamicId) const {
  const double unique = dynamicId.num(iid.num());
  for (const Value& value : getBuildList().values())
    if (Building building = value; unique > 0 && building.dynamicId() == unique &&
                                   (bid.isNothing() || building.bid() == bid.num()))
      return building;
  auto building = iid.isNothing() ? std::nullopt : find(bid, iid);
  if (!building) building = find(bid, getBuildMaxLv(bid).iid);
  return building ? building : find(bid, {});
}

std::optional<Building> cityBase::findBySlot(int index) const {
  for (const Value& building : getBuildList().values())
    if (Building(building).index() == index) return Building(building);
  return {};
}

int cityBase::getBuildCount(BuildingId bid) const {
  return int(std::ranges::count_if(getBuildList().values(),
                                   [&](const Value& b) { return b["bid"].num() == bid.num(); }));
}

cityBase::MaxLv cityBase::getBuildMaxLv(BuildingId bid) const {
  MaxLv max;
  for (const Value& value : getBuildList().values()) {
    Building building = value;
    if (building.bid() == bid.num() && building.lv() > max.lv)
      max = {building.lv(), building.iid()};
  }
  return max;
}

cityBase::ProperBuild cityBase::getProperBuildIdWhichCanUpgrade() const {
  for (const Value& value : getBuildList().values()) {
    Building building = value;
    if (building.lv() < getBuildMaxUnlockLv(building.bid()) &&
        module<cityBuildMgr>().entityOf(building)->checkCanTrainOrUpgrade() &&
        buildLogic::isCanUpgrade(building.bid(), building.iid()).isPossible)
      return {building.bid(), building.dynamicId(), building.iid(), building.lv()};
  }
  return {};
}

int cityBase::getBuildMaxUnlockLv(BuildingId bid) const {
  int highest = cityltCtrl::buildAttr(bid, BUILD_ATTR::MAXLV).integer();
  if (bid.num() == BUILDID::CASTLE) return highest;
  const int castleLv = getCastleLv();
  const auto needed = [&](int lv) {
    return cityltCtrl::buildLvInfo(bid, lv, BUILD_LVINFO::PRECOND)[2].integer();
  };
  while (highest > castleLv && needed(highest) > castleLv) --highest;
  return highest;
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
  return placeOfId(city()["completedEvents"].table(), eventId) > 0;
}

int cityBase::getNewPlayerFlag() const { return city()["newPlayerFlag"].integer(); }

Value cityBase::getRescueEventId() const {
  Value event = city()["rescueEvent"];
  return isEventCompleted(event) ? Value() : event;
}

// ---- work on buildings

std::optional<Queue> cityBase::buildQueueOn(const Building& building) const {
  for (int qtype : buildLogic::builderQueues()) {
    auto queue = module<queueCtrl>().queryQueue(qtype);
    if (queue && queue->data()["bid"].num() == building.bid() &&
        queue->data()["iid"].num() == building.iid())
      return queue;
  }
  return {};
}

// ---- production

double cityBase::boostGold(BuildingId bid, int lv) {
  return cityltCtrl::buildLvInfo(bid, lv, "addOutputCostGold").num();
}

int cityBase::boostTool(BuildingId bid) {
  switch (bid.integer()) {
    case BUILDID::FARM:
      return 501501;
    case BUILDID::SAWMILL:
      return 501401;
    case BUILDID::IRON_MINE:
      return 501601;
    case BUILDID::STEEL:
      return 501701;
    default:
      return 0;  // only gold pays for a boost of other buildings
  }
}

double cityBase::boostTools(BuildingId bid) const { return playerGoods::count(boostTool(bid)); }

// A building is full after the hours it would take to fill up without bonuses. So bonuses to its
// output benefit players who collect rarely just as much.
double cityBase::harvestOf(const Building& building) const {
  return wholeBelow(madeBy(building, serviceFunctions::systemTime()));
}

double cityBase::madeBy(const Building& building, double time) const {
  const double room = cityltCtrl::buildLvInfo(building.bid(), building.lv(), "capacity").num();
  const buildLogic::ResOutput made =
      buildLogic::getResOutputHour(building.bid(), building.lv(), building.iid());
  if (made.baseoutput <= 0) return 0;
  const double since = building.harvestTime();
  const auto hoursUntil = [&](double end) {  // a boosted hour counts twice
    const double hours = std::clamp((end - since) / 3600, 0.0, room / made.baseoutput);
    return hours + std::clamp((building.boostUntil() - since) / 3600, 0.0, hours);
  };
  const double hourly =
      building.share() > 0 ? building.share() * made.baseoutput : made.total / made.add_tool;
  return building.kept() + hourly * (hoursUntil(time) - hoursUntil(building.keptAt()));
}
