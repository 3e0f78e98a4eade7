#include "app/state/city/buildingEntity.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/panelDef.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildPlots.h"
#include "app/state/city/cityltCtrl.h"

PLAYER_MODULE(cityBuildMgr);

namespace {

constexpr double kMuch = 0.5;  // the share of its capacity at which a building has much to collect

bool isWorkedOn(int state) {
  return state == BUILD_STATE::BUILDING || state == BUILD_STATE::UPGRADEING ||
         state == BUILD_STATE::DEMOLISHING;
}

}  // namespace

std::string_view buildingEntity::getState() const {
  if (getBuildQueue()) {
    switch (getBuildState()) {
      case BUILD_STATE::BUILDING:
        return "building";
      case BUILD_STATE::UPGRADEING:
        return "upgrading";
      case BUILD_STATE::DEMOLISHING:
        return "demolishing";
    }
  }
  return getIsTraining() ? "working" : "idle";
}

std::optional<BuildCell> buildingEntity::getBuildCell() const {
  return playerCity().getBuildCell(getBuildBid(), getIid());
}

// ---- work

std::optional<Queue> buildingEntity::getBuildQueue() const {
  if (!isWorkedOn(getBuildState())) return {};
  return playerCity().buildQueueOn(building_);
}

std::optional<Queue> buildingEntity::ownQueue() const {
  auto kind = buildDescribeRead::getQueueType(getBuildBid());
  auto queue = kind ? module<queueCtrl>().queryQueue(*kind) : std::nullopt;
  const Value iid = queue ? queue->data()["iid"] : Value();
  const bool isElsewhere = !iid.isNothing() && iid.num() != getIid();
  return isElsewhere ? std::nullopt : queue;
}

std::optional<Queue> buildingEntity::getQueue() const {
  auto queue = getBuildQueue();
  return queue ? queue : ownQueue();
}

std::optional<int> buildingEntity::getQueueType() const {
  auto queue = getQueue();
  return queue ? std::optional(queue->qtype()) : std::nullopt;
}

bool buildingEntity::getIsTraining() const { return !getBuildQueue() && ownQueue(); }

buildingEntity::Trained buildingEntity::getTrainingAidAndCount() const {
  auto queue = ownQueue();
  if (!queue) return {};
  const Table data = queue->data();
  return {data["armyid"], data["armycount"].num()};
}

bool buildingEntity::getIsNeedReqHelp() const {
  auto kind = getQueueType();
  return kind && module<queueCtrl>().isNeedReqHelp(*kind);
}

double buildingEntity::getSpeedUpCoolingTime() const {
  return std::max(0.0, building_.coolingUntil() - serviceFunctions::systemTime());
}

// ---- production

double buildingEntity::getCurrentHarvest() const { return playerCity().harvestOf(building_); }

int buildingEntity::getHarvestState() const {
  using namespace CITYBUILD_HARVESTSTATE;
  const double ready = getCurrentHarvest();
  if (ready <= 0) return CITYBUILD_HARVESTSTATE_NONE;
  const double room = cityltCtrl::buildLvInfo(getBuildBid(), getBuildLv(), "capacity").num();
  return ready >= room * kMuch ? CITYBUILD_HARVESTSTATE_MUCH : CITYBUILD_HARVESTSTATE_SOME;
}

void buildingEntity::doHarvesting() const { playerCity().harvestReq(building_); }

double buildingEntity::getBuffRemainTime() const {
  return std::max(0.0, building_.boostUntil() - serviceFunctions::systemTime());
}

double buildingEntity::getBoostGold() const {
  return cityBase::boostGold(getBuildBid(), getBuildLv());
}

double buildingEntity::getBoostToolNum() const { return playerCity().boostTools(building_.bid()); }

void buildingEntity::doBoostCallBack(int answer) const {
  if (answer == MSGBOX_CALLBACK_YES) playerCity().boostReq(building_, BUILD_EXCHANGE_MODE::GOLD);
}

void buildingEntity::doRequestBoostByTool() const {
  playerCity().boostReq(building_, BUILD_EXCHANGE_MODE::TOOLS);
}

bool buildingEntity::canBeUpgrade() const {
  return getBuildState() == BUILD_STATE::NORMAL &&
         getBuildLv() < cityltCtrl::buildAttr(getBuildBid(), BUILD_ATTR::MAXLV).integer();
}

// ---- all buildings

Ref<buildingEntity> cityBuildMgr::getBuildByBid(BuildingId bid, PlotId iid) {
  for (const Value& building : playerCity().getBuildList().values())
    if (building["bid"].num() == bid.num() &&
        (iid.isNothing() || building["iid"].num() == iid.num()))
      return entityOf(building);
  return nullptr;
}

Ref<buildingEntity> cityBuildMgr::entityOf(const Building& building) {
  for (const Ref<buildingEntity>& entity : entities_)
    if (entity->building().table == building.table) return entity;
  return entities_.emplace_back(make<buildingEntity>(building));
}

Value cityBuildMgr::idleOf(const Value& bids) {
  if (!bids.isTable()) return bids;
  for (const Value& bid : bids.table().values())
    if (const auto building = getBuildByBid(bid); building &&
                                                  building->getBuildState() != BUILD_STATE::LOCK &&
                                                  building->checkCanTrainOrUpgrade())
      return bid;
  return bids.table()[1];
}

bool cityBuildMgr::hasUnUsedSlots(BuildingId bid) const {
  return cityltCtrl::buildAttr(bid, BUILD_ATTR::BTYPE).integer() == BUILD_TYPE::OUTER &&
         buildPlots::first() != 0;
}
