#include "app/state/city/zym_cityCtrl.h"

#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/state/base/records.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(zym_cityCtrl);

std::optional<Building> zym_cityCtrl::getBuildData(OwnBuildingId dynamicId) const {
  for (const Value& building : getBuildList().values())
    if (Building(building).dynamicId() == dynamicId.num()) return Building(building);
  return {};
}

List<Building> zym_cityCtrl::getBuildDataList(BuildingId bid) const {
  List<Building> all;
  for (const Value& building : getBuildList().values())
    if (building["bid"].num() == bid.num()) all.push(building);
  return all;
}

std::optional<Building> zym_cityCtrl::getBuildDataWithMaxLv(BuildingId bid) const {
  std::optional<Building> highest;
  for (const Building& building : getBuildDataList(bid))
    if (!highest || building.lv() > highest->lv()) highest = building;
  return highest;
}

bool zym_cityCtrl::isBuildUnlocked(BuildingId bid) const {
  auto building = getBuildDataByBuildId(bid);
  return building && building->state() != ZYM_BUILD_STATE::LOCK;
}

int zym_cityCtrl::getCityEventVersion() const {
  return records("city")["cityEventVersion"].integer();
}

Request zym_cityCtrl::requestSpeedUpRes(const Table& buildings) {
  Table boosts;
  for (const Value& entry : buildings.values()) {
    const Building building = getBuildData(entry["nDynID"]).value_or(Building());
    boosts.push(Table{{"bid", building.bid()}, {"iid", building.iid()}, {"mode", entry["nMode"]}});
  }
  return boost(boosts);
}
