// The player's requests about their city. `realm/city/` carries them out.
#include <algorithm>
#include <utility>

#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/state/base/arrivedGoods.h"
#include "app/state/base/pricedOrder.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildPlots.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/buffCtrl.h"

namespace {

BuildCell cellOf(const Building& building) { return Table{{"info", building}}; }

// What an order changes about a building.
constexpr auto work = [](const Building& building) {
  return std::pair(building.lv(), playerCity().buildQueueOn(building).has_value());
};
constexpr auto harvest = [](const Building& building) { return building.harvestTime(); };
constexpr auto place = [](const Building& building) { return building.index(); };

// If the answer is lost but the building has changed, the order was carried out, and the player
// isn't told of a loss. `find` returns the building while it exists.
Request orderOn(auto find, auto changed, const Request& order) {
  const auto look = [find, changed] {
    const std::optional<Building> building = find();
    return building ? std::optional(changed(*building)) : std::nullopt;
  };
  return order.then([look, before = look()](const Answer& answer) {
    if (answer.isLost && look() != before) hideLoss();
  });
}

// Finds the building even if it is moved meanwhile.
auto theOne(int bid, int iid) {
  return [bid, iid] { return playerCity().find(bid, iid); };
}

// The price in gold that the player is shown.
double priceOf(const buildLogic::BuildAbility& ability, int operateMode) {
  if (!ability.data) return 0;
  if (operateMode == OPERATE_MODE::IMMEDIATELY) return ability.data->_immediatelyGold();
  return operateMode == OPERATE_MODE::GOLD_REPLACE
             ? ability.data->_resToGold() + ability.data->_WEToGold()
             : 0;
}

}  // namespace

std::optional<BuildCell> cityBase::getBuildCell(BuildingId bid, PlotId iid) const {
  auto building = find(bid, iid);
  return building ? std::optional(cellOf(*building)) : std::nullopt;
}

List<BuildCell> cityBase::getBuildCellList(BuildingId bid) const {
  List<BuildCell> cells;
  for (const Value& building : getBuildList().values())
    if (building["bid"].num() == bid.num()) cells.push(cellOf(building));
  return cells;
}

bool cityBase::isVipSecondBuildQueueAvailable() const {
  return module<buffCtrl>().isBuffOpen(gConstValue::RECHARGE_BUILD_BUFF_ID);
}

std::optional<Queue> cityBase::queryQueue(int qtype) const {
  bool isContract = qtype == gQueueTypeDef::charge_build_queue;
  return module<queueCtrl>().queryQueue(isContract ? gQueueTypeDef::zym_build_tracker_time : qtype);
}

bool cityBase::isGroundOpen(int areaId) const {
  return std::ranges::any_of(records("city")["openAreas"].table().values(),
                             [&](const Value& open) { return open.num() == areaId; });
}

// ---- requests

Request cityBase::addBuildReq(int slotIndex, int operateMode, int bid) {
  const double gold = priceOf(buildLogic::isCanBuild(bid, true), operateMode);
  return orderOn([slotIndex] { return playerCity().findBySlot(slotIndex); }, work,
                 queueCtrl::orderOfWork(
                     buildPlots::workOn(bid, buildPlots::nextIid(bid)), operateMode,
                     askAtPrice(gold, "cityBase.addBuildReq", {slotIndex, operateMode, bid})));
}

// Another order may move the building first, so the request names it by `iid`, not by its slot.
Request cityBase::upgradeBuildReq(int slotIndex, int operateMode, int bid) {
  const auto building = findBySlot(slotIndex);
  const int iid = building && building->bid() == bid ? building->iid() : -1;
  const int level = building ? building->lv() + 1 : 0;
  const double gold = priceOf(buildLogic::isCanUpgrade(bid, iid, {}, true), operateMode);
  return orderOn(theOne(bid, iid), work,
                 queueCtrl::orderOfWork(buildPlots::workOn(bid, iid), operateMode,
                                        askAtPrice(gold, "cityBase.upgradeBuildReq",
                                                   {bid, iid, operateMode}, {level})));
}

Request cityBase::demolishBuildReq(int slotIndex, const Value& secondaryPassword) {
  const Building building = findBySlot(slotIndex).value_or(Building());
  return orderOn(
      theOne(building.bid(), building.iid()), work,
      ask("cityBase.demolishBuildReq", {building.bid(), building.iid(), secondaryPassword}));
}

Request cityBase::unlockBuildReq(int slotIndex, int bid) {
  return orderOn([slotIndex] { return playerCity().findBySlot(slotIndex); },
                 [](const Building& building) { return building.state(); },
                 ask("cityBase.unlockBuildReq", {slotIndex, bid}));
}

Request cityBase::openGroundReq(int areaId) {
  return ask("cityBase.openGroundReq", {areaId}).then([areaId](const Answer& answer) {
    if (answer.isLost && playerCity().isGroundOpen(areaId)) hideLoss();
  });
}

Request cityBase::openChargeQueueReq(int count) {
  return ask("cityBase.openChargeQueueReq", {count});
}

Request cityBase::exchangePlacesReq(const Building& one, const Building& other) {
  return orderOn(
      theOne(one.bid(), one.iid()), place,
      ask("cityBase.exchangePlacesReq", {one.bid(), one.iid(), other.bid(), other.iid()}));
}

Request cityBase::moveToSlotReq(const Building& building, int slotIndex) {
  return orderOn(theOne(building.bid(), building.iid()), place,
                 ask("cityBase.moveToSlotReq", {building.bid(), building.iid(), slotIndex}));
}

Request cityBase::harvestReq(const Building& building) {
  return orderOn(theOne(building.bid(), building.iid()), harvest,
                 ask("cityBase.harvestReq", {building.bid(), building.iid()}));
}

Request cityBase::boostReq(const Building& building, int exchangeMode) {
  return boost(Table::list(
      {Table{{"bid", building.bid()}, {"iid", building.iid()}, {"mode", exchangeMode}}}));
}

Request cityBase::boost(const Table& boosts) {
  // If the buildings have been boosted, the player isn't told of a lost answer.
  const auto until = [boosts] {
    double sum = 0;
    for (const Value& boost : boosts.values())
      if (const auto building = playerCity().find(boost["bid"], boost["iid"]))
        sum += building->boostUntil();
    return sum;
  };
  return showArrived(
      tellLoss(ask("cityBase.boost", {boosts}), "MESSAGE_MAINCITYVIEW_RES_ADDITION_CHANGED"),
      until);
}

Request cityBase::sendLeftCanGetResByUid(PlayerId uid) {
  return ask("cityBase.sendLeftCanGetResByUid", {uid});
}
