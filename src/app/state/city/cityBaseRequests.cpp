// The player's requests about their city. `realm/city/` carries them out.
#include <algorithm>

#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/state/base/records.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildPlots.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/endedWorks.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/buffCtrl.h"

namespace {

BuildCell cellOf(const Building& building) { return Table{{"info", building}}; }

// The price in gold that the player is shown.
double priceOf(const buildLogic::BuildAbility& ability, int operateMode) {
  if (!ability.data) return 0;
  if (operateMode == OPERATE_MODE::IMMEDIATELY) return ability.data->_immediatelyGold();
  return operateMode == OPERATE_MODE::GOLD_REPLACE
             ? ability.data->_resToGold() + ability.data->_WEToGold()
             : 0;
}

int endedWorksOn(int bid, int iid, int operateMode) {
  return endedWorks(buildPlots::workOn(bid, iid), operateMode);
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
  return build(slotIndex, operateMode, bid,
               endedWorksOn(bid, buildPlots::nextIid(bid), operateMode),
               priceOf(buildLogic::isCanBuild(bid, true), operateMode));
}

// Another order may move the building first, so the request names it by `iid`, not by its slot.
Request cityBase::upgradeBuildReq(int slotIndex, int operateMode, int bid) {
  const auto building = findBySlot(slotIndex);
  const int iid = building && building->bid() == bid ? building->iid() : -1;
  return upgrade(bid, iid, operateMode, endedWorksOn(bid, iid, operateMode),
                 priceOf(buildLogic::isCanUpgrade(bid, iid, {}, true), operateMode),
                 building ? building->lv() + 1 : 0);
}

Request cityBase::demolishBuildReq(int slotIndex, const Value& secondaryPassword) {
  const Building building = findBySlot(slotIndex).value_or(Building());
  return demolish(building.bid(), building.iid(), secondaryPassword);
}

Request cityBase::exchangePlacesReq(const Building& one, const Building& other) {
  return exchangePlaces(one.bid(), one.iid(), other.bid(), other.iid());
}

Request cityBase::moveToSlotReq(const Building& building, int slotIndex) {
  return moveToSlot(building.bid(), building.iid(), slotIndex);
}

Request cityBase::harvestReq(const Building& building) {
  return harvest(building.bid(), building.iid());
}

Request cityBase::boostReq(const Building& building, int exchangeMode) {
  return boost(Table::list(
      {Table{{"bid", building.bid()}, {"iid", building.iid()}, {"mode", exchangeMode}}}));
}
