// Building, upgrading, unlocking, moving and demolishing.

#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/city/payment.h"
#include "app/realm/player/heroes.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/realm/shared/queues.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildPlots.h"
#include "app/state/city/buildingBonus.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/workPrice.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/settingCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

namespace {

cityBase& city() { return playerCity(); }

// The free plots in the edition `zym`. A new building's plot is taken from this list, and returned
// when the building is removed.
Table plotsOfTiles() { return records("city")["zym_plots"].table(); }

std::optional<BuildPlot> plotAt(int slotIndex) {
  for (const BuildPlot& plot : buildPlots::free())
    if (plot.index() == slotIndex) return plot;
  return {};
}

void remove(const Building& building) {
  Table all = city().getBuildList();
  for (int i = all.size(); i > 0; --i)
    if (all[i].table() == building.table) all.remove(i);
  if (gzym())
    plotsOfTiles().push(
        Table{{"index", building.index()}, {"x", building.x()}, {"y", building.y()}});
}

void place(Building building, const BuildPlot& plot) {
  building.index(plot.index());
  if (!gzym()) return;
  building.x(int(plot.x()));
  building.y(int(plot.y()));
  Table plots = plotsOfTiles();
  for (int i = plots.size(); i > 0; --i)
    if (BuildPlot(plots[i]).index() == plot.index()) plots.remove(i);
}

int newDynamicId() {
  int highest = 0;
  for (Building building : city().getBuildList().values())
    highest = std::max(highest, building.dynamicId());
  return highest + 1;
}

void finish(Building building, int operateType) {
  if (operateType == BUILD_OPERATE_TYPE::DEMOLISH) {
    if (const double waiting = city().harvestOf(building); waiting > 0)
      playerGoods::gain(cityltCtrl::buildLvInfo(building.bid(), building.lv(), "resId"), waiting);
    return remove(building);
  }
  if (building.lv() == 0) building.harvestTime(serviceFunctions::systemTime());
  building.lv(building.lv() + 1);
  building.state(BUILD_STATE::NORMAL);
  playerGoods::gain(
      gIDDef::EXP,
      cityltCtrl::buildLvInfo(building.bid(), 1, BUILD_LVINFO::EXP).num() * building.lv());
  if (building.bid() != BUILDID::CASTLE) return;
  module<realmWorld>().own().uinfo().cityLevel(building.lv());
  heroes::follow(building.lv());
}

void tellEnd(const Building& building, int operateType, const Table& returned = {}) {
  const Table place{{"bid", building.bid()}, {"iid", building.iid()}};
  Table end = place.copy();
  end.merge(
      {{"optype", operateType}, {"returned", returned}, {"time", serviceFunctions::systemTime()}});
  push("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", end);
  push("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", place);
  // The college unlocks technologies.
  if (building.bid() == BUILDID::COLLEGE) push("MESSAGE_UPDATE_TECHNOLOGY");
  // The map shows the castle's level.
  if (building.bid() == BUILDID::CASTLE) push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY");
}

void start(Building building, int operateType, int state, double seconds, const Table& costs) {
  building.state(state);
  queues::start(buildLogic::getIdleBuildQueue().qtype, seconds,
                {{"bid", building.bid()},
                 {"build_type", building.bid()},
                 {"iid", building.iid()},
                 {"blv", building.lv() + 1},
                 {"optype", operateType},
                 {"costRes", costs}});
  push("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK",
       {{"bid", building.bid()}, {"iid", building.iid()}});
}

// Takes the cost and begins to build or upgrade. Returns a gErrDef code.
std::string_view begin(const Building& building, int operateType, int operateMode, double gold) {
  const int next = building.lv() + 1;
  if (next > cityltCtrl::buildAttr(building.bid(), BUILD_ATTR::MAXLV).integer())
    return gErrDef::Err_BUILD_LEVEL_MAC;
  if (building.state() != BUILD_STATE::NORMAL) return gErrDef::Err_BUILDSTATE_NOT_NORMAL;
  if (!buildLogic::arePrecondsReached(building.bid(), next)) return gErrDef::Err_PRECOND_NOT_REACH;

  const bool isNew = operateType == BUILD_OPERATE_TYPE::BUILD;
  Table costs = buildLogic::getBuildCosts(building.bid(), next);
  if (!isNew)
    costs = module<luckyDayActivityCtrl>().getResultCosts(
        costs, gLuckyDayActivityEffectType::BUILD_UPGRADE);
  const double seconds = buildLogic::getBuildTime(building.bid(), next);
  const bool isAtOnce = payment::isAtOnce(operateMode);
  std::string_view error =
      isAtOnce ? gErrDef::Err_None : buildLogic::getIdleBuildQueue().errorFor(seconds);
  if (error == gErrDef::Err_None)
    error = payment::take(costs, paidBuildTime(seconds), operateMode, gold);
  if (error != gErrDef::Err_None) return error;

  tellDeed(PlayerDeed::Build);
  if (isAtOnce) {
    finish(building, operateType);
    tellEnd(building, operateType);
  } else {
    start(building, operateType, isNew ? BUILD_STATE::BUILDING : BUILD_STATE::UPGRADEING, seconds,
          costs);
  }
  return gErrDef::Err_None;
}

// A player who hasn't hired a second builder is told that the builder is busy, not that the second
// one was hired for too short a time.
Answer answerOf(std::string_view error) {
  if (error == gErrDef::Err_None) return {};
  const bool isAlone = error == gErrDef::Err_CHARGE_QUEUE_TIME_NOT_REACH &&
                       buildLogic::getIdleBuildQueue().seconds <= 0;
  return refusal(isAlone ? gErrDef::Err_QUEUE_BUSY : error);
}

// ---- rules

const Rule build(
    cityBase::build,
    [](int slotIndex, int operateMode, int bid, int /*ended*/, double gold) -> Answer {
      if (city().findBySlot(slotIndex)) return refusal(gErrDef::Err_INDEX_HAVE_BUILD);
      const auto plot = plotAt(slotIndex);
      if (!plot) return refusal(gErrDef::Err_INDEX_NOT_MATCH);
      if (city().getBuildCount(bid) >= cityltCtrl::buildAttr(bid, BUILD_ATTR::BMAXCOUNT).integer())
        return refusal(gErrDef::Err_MAX_BUILD);
      Building building = Table{{"bid", bid}, {"iid", buildPlots::nextIid(bid)}, {"lv", 0}};
      const std::string_view error = begin(building, BUILD_OPERATE_TYPE::BUILD, operateMode, gold);
      if (error != gErrDef::Err_None) return answerOf(error);
      if (gzym()) building.dynamicId(newDynamicId());
      place(building, *plot);
      city().getBuildList().push(building);
      return {};
    });

const Rule upgrade(cityBase::upgrade,
                   [](int bid, int iid, int operateMode, int /*ended*/, double gold,
                      int level) -> Answer {
                     const auto building = city().find(bid, iid);
                     if (!building) return refusal(gErrDef::Err_BUILD_NOT_FOUND);
                     // An earlier request has already reached this level, and the next one costs
                     // more.
                     if (building->lv() >= level) return refusal(kHasChanged);
                     const std::string_view error =
                         begin(*building, BUILD_OPERATE_TYPE::UPGRADE, operateMode, gold);
                     if (error == gErrDef::Err_None && operateMode == OPERATE_MODE::FREE)
                       return {"MESSAGE_CHEAT_BUILD_SUCCESS"};
                     return answerOf(error);
                   });

const Rule demolish(cityBase::demolish,
                    [](int bid, int iid, const Value& secondaryPassword) -> Answer {
                      const auto building = city().find(bid, iid);
                      if (!building) return refusal(gErrDef::Err_BUILD_NOT_FOUND);
                      if (building->lv() > settingCtrl::kGuardedBuildLv &&
                          !module<settingCtrl>().isSecondaryPassword(secondaryPassword))
                        return refusal(gErrDef::Err_ILLEGAL_PARAMS);
                      const std::string_view error =
                          buildLogic::isCanDemolish(building->bid(), building->iid());
                      if (error == gErrDef::Err_None)
                        start(*building, BUILD_OPERATE_TYPE::DEMOLISH, BUILD_STATE::DEMOLISHING,
                              buildLogic::getDemolishTime(building->bid(), building->lv()), {});
                      return answerOf(error);
                    });

const Rule unlock(cityBase::unlockBuildReq, [](int slotIndex, int bid) -> Answer {
  auto building = city().findBySlot(slotIndex);
  if (!building || building->bid() != bid) return refusal(gErrDef::Err_INDEX_NOT_MATCH);
  if (building->state() != BUILD_STATE::LOCK) return refusal(gErrDef::Err_UNLOCK_BUILD_STATE);
  if (!buildLogic::arePrecondsReached(bid, 1)) return refusal(gErrDef::Err_PRECOND_NOT_REACH);
  if (!playerGoods::payList(buildLogic::getBuildCosts(bid, 1)))
    return refusal(gErrDef::Err_RESOUCH_NOT_REACH);
  tellDeed(PlayerDeed::Build);
  building->state(BUILD_STATE::NORMAL);
  building->lv(std::max(1, building->lv()));
  return {
      "MESSAGE_MAINCITYVIEW_UNLOCK_FINISHED", {{"bid", bid}, {"iid", building->iid()}}, slotIndex};
});

const Rule openGround(cityBase::openGroundReq, [](int areaId) -> Answer {
  if (city().isGroundOpen(areaId)) return refusal(gErrDef::Err_GROUND_AREA_IS_OPEN);
  if (!playerGoods::payList(cityltCtrl::getOpenGoundInfo(areaId, BUILD_LVINFO::COSTRES).table()))
    return refusal(gErrDef::Err_RESOUCH_NOT_REACH);
  records("city")["openAreas"].table().push(areaId);
  return {"MESSAGE_MAINCITYVIEW_UNLOCK_FINISHED", {{"areaid", areaId}}};
});

const Rule exchange(cityBase::exchangePlaces,
                    [](int bid, int iid, int otherBid, int otherIid) -> Answer {
                      const auto one = city().find(bid, iid),
                                 other = city().find(otherBid, otherIid);
                      if (!one || !other) return refusal(gErrDef::Err_BUILD_NOT_FOUND);
                      for (const char* place : {"index", "x", "y"}) {
                        const Value first = one->table[place];
                        Table(one->table).set(place, other->table[place]);
                        Table(other->table).set(place, first);
                      }
                      return {"MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK"};
                    });

const Rule move(cityBase::moveToSlot, [](int bid, int iid, int to) -> Answer {
  auto building = city().find(bid, iid);
  if (!building) return refusal(gErrDef::Err_BUILD_NOT_FOUND);
  if (city().findBySlot(to)) return refusal(gErrDef::Err_INDEX_HAVE_BUILD);
  const auto plot = plotAt(to);
  if (!plot) return refusal(gErrDef::Err_INDEX_NOT_MATCH);
  const Table left{{"index", building->index()}, {"x", building->x()}, {"y", building->y()}};
  place(*building, *plot);
  if (gzym()) plotsOfTiles().push(left);
  return {"MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK"};
});

const Rule hireBuilder(cityBase::openChargeQueueReq, [](int count) -> Answer {
  if (count < 1) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  if (!playerGoods::pay(gIDDef::GOLD, double(count) * gConstValue::OPEN_BUILD_CHARGE_QUEUE_GOLD))
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  queues::extend(gQueueTypeDef::zym_build_tracker_time,
                 double(count) * gConstValue::OPEN_BUILD_CHARGE_QUEUE_TIME);
  return {"MESSAGE_BUILDER_OPEN"};
});

// ---- the end of a job

const FeatureEntry<QueueWork> works({.ended = [](const Queue& queue, bool isCancelled) {
  const std::array builders = buildLogic::builderQueues();
  if (std::ranges::find(builders, queue.qtype()) == builders.end()) return;
  const Table data = queue.data();
  auto building = city().find(data["bid"], data["iid"]);
  if (!building) return;
  const int operateType = data["optype"].integer();
  if (!isCancelled) {
    finish(*building, operateType);
    if (buildingBonus::getTitle(building->bid())) push("MESSAGE_MAINCITYVIEW_RES_ADDITION_CHANGED");
    return tellEnd(*building, operateType);
  }
  building->state(BUILD_STATE::NORMAL);
  tellEnd(
      *building, QUEUE_OPERATE_TYPE::CANCLE,
      payment::giveBack(data["costRes"].table(), gConstValue::CANCEL_BUILD_UPGRADE_BACKRES_RATE));
  if (operateType == BUILD_OPERATE_TYPE::BUILD) remove(*building);
}});

// ---- a building of the edition `kest` is busy while something is trained, studied or healed in it

int busyStateOf(const Queue& queue) {
  if (queue.qtype() == gQueueTypeDef::technology_upgrade_queue) return BUILD_STATE::STUDYING;
  if (queue.qtype() == gQueueTypeDef::hostpital_queue) return BUILD_STATE::TREATING;
  const Table data = queue.data();
  if (!data.has("armyid")) return BUILD_STATE::NORMAL;
  if (data.has("sourceid")) return BUILD_STATE::PROMOTIONING;
  return serviceFunctions::isTrapID(data["armyid"]) ? BUILD_STATE::TRAP_BUILDING
                                                    : BUILD_STATE::TRAINING;
}

void setBusy(const Queue& queue, bool isBusy) {
  const int busy = busyStateOf(queue);
  if (busy == BUILD_STATE::NORMAL) return;
  const int bid = busy == BUILD_STATE::STUDYING ? BUILDID::COLLEGE : queue.data()["bid"].integer();
  // Changes the buildings of `kest` even while `zym` is played, because only they have a busy
  // state.
  for (Building building : records("city")["builds"].table().values())
    if (building.bid() == bid && building.state() == (isBusy ? BUILD_STATE::NORMAL : busy))
      building.state(isBusy ? busy : BUILD_STATE::NORMAL);
}

const FeatureEntry<QueueWork> busyBuildings(
    {.began = [](const Queue& queue) { setBusy(queue, true); },
     .ended = [](const Queue& queue, bool) { setBusy(queue, false); }});

}  // namespace
