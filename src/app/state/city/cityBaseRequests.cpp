// What the player asks for his buildings: to build, upgrade, unlock and demolish them.
#include <algorithm>

#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/state/base/putOff.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/settingCtrl.h"

namespace {

BuildCell cellOf(const Building& building) { return Table{{"info", building}}; }

}  // namespace

std::optional<BuildCell> cityBase::getBuildCell(const Value& bid, const Value& iid) const {
  auto building = find(bid, iid);
  return building ? std::optional(cellOf(*building)) : std::nullopt;
}

List<BuildCell> cityBase::getBuildCellList(const Value& bid) const {
  List<BuildCell> cells;
  for (const Value& building : buildings_.values())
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

Request cityBase::addBuildReq(int slotIndex, int operateMode, const Value& bid) {
  return putOff("cityBase.addBuildReq", std::tie(slotIndex, operateMode, bid),
                [this](int slotIndex, int operateMode, const Value& bid) {
                  if (findBySlot(slotIndex)) return refuse(gErrDef::Err_INDEX_HAVE_BUILD);
                  int count = getBuildCount(bid);
                  if (count >= cityltCtrl::buildAttr(bid, BUILD_ATTR::BMAXCOUNT).integer())
                    return refuse(gErrDef::Err_MAX_BUILD);
                  int iid = 0;
                  while (find(bid, iid)) ++iid;
                  Building building =
                      Table{{"bid", bid.integer()}, {"iid", iid}, {"lv", 0}, {"index", slotIndex}};
                  buildings_.push(building);
                  std::string_view error =
                      beginWork(building, BUILD_OPERATE_TYPE::BUILD, operateMode);
                  if (error == gErrDef::Err_None) return answer();
                  removeBuilding(building);
                  refuse(error);
                });
}

Request cityBase::upgradeBuildReq(int slotIndex, int operateMode, const Value& bid) {
  return putOff("cityBase.upgradeBuildReq", std::tie(slotIndex, operateMode, bid),
                [this](int slotIndex, int operateMode, const Value& bid) {
                  auto building = findBySlot(slotIndex);
                  if (!building || building->bid() != bid.num())
                    return refuse(gErrDef::Err_INDEX_NOT_MATCH);
                  std::string_view error =
                      beginWork(*building, BUILD_OPERATE_TYPE::UPGRADE, operateMode);
                  if (error != gErrDef::Err_None) return refuse(error);
                  if (operateMode == OPERATE_MODE::FREE)
                    return answer("MESSAGE_CHEAT_BUILD_SUCCESS");
                  answer();
                });
}

Request cityBase::demolishBuildReq(int slotIndex, const Value& secondaryPassword) {
  return putOff("cityBase.demolishBuildReq", std::tie(slotIndex, secondaryPassword),
                [this](int slotIndex, const Value& secondaryPassword) {
                  auto building = findBySlot(slotIndex);
                  if (!building) return refuse(gErrDef::Err_BUILD_NOT_FOUND);
                  if (!cityltCtrl::buildAttr(building->bid(), BUILD_ATTR::ISDEMOLISH).num())
                    return refuse(gErrDef::Err_BUILD_CANNOT_DEMOLISH);
                  if (!module<settingCtrl>().isSecondaryPassword(secondaryPassword))
                    return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  std::string_view error = beginDemolition(*building);
                  error == gErrDef::Err_None ? answer() : refuse(error);
                });
}

Request cityBase::unlockBuildReq(int slotIndex, const Value& bid) {
  return putOff("cityBase.unlockBuildReq", std::tie(slotIndex, bid),
                [this](int slotIndex, const Value& bid) {
                  auto building = findBySlot(slotIndex);
                  if (!building || building->bid() != bid.num())
                    return refuse(gErrDef::Err_INDEX_NOT_MATCH);
                  if (building->state() != BUILD_STATE::LOCK)
                    return refuse(gErrDef::Err_UNLOCK_BUILD_STATE);
                  if (!playerGoods::payList(buildLogic::getBuildCosts(bid, 1)))
                    return refuse(gErrDef::Err_RESOUCH_NOT_REACH);
                  building->state(BUILD_STATE::NORMAL);
                  building->lv(std::max(1, building->lv()));
                  answer("MESSAGE_MAINCITYVIEW_UNLOCK_FINISHED",
                         {{"bid", bid}, {"iid", building->iid()}}, slotIndex);
                });
}

Request cityBase::openGroundReq(int areaId) {
  return putOff("cityBase.openGroundReq", std::tie(areaId), [this](int areaId) {
    if (isGroundOpen(areaId)) return refuse(gErrDef::Err_GROUND_AREA_IS_OPEN);
    if (!playerGoods::payList(cityltCtrl::getOpenGoundInfo(areaId, BUILD_LVINFO::COSTRES).table()))
      return refuse(gErrDef::Err_RESOUCH_NOT_REACH);
    city_["openAreas"].table().push(areaId);
    answer("MESSAGE_MAINCITYVIEW_UNLOCK_FINISHED", {{"areaid", areaId}});
  });
}

bool cityBase::isGroundOpen(int areaId) const {
  return std::ranges::any_of(city_["openAreas"].table().values(),
                             [&](const Value& open) { return open.num() == areaId; });
}
