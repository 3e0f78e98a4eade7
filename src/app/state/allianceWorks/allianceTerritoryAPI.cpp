#include "app/state/allianceWorks/allianceTerritoryAPI.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/items/playerGoods.h"
#include "app/state/realm/realmWorld.h"

PLAYER_MODULE(allianceTerritoryAPI);

namespace {

constexpr double kWellDestroyed = 0.3;  // of the hit points
constexpr double kBuildTime = 3600;     // seconds, without any help
constexpr double kFlagHP = 30000;

CityTile tileOf(const Value& pos) { return {pos["x"].integer(), pos["y"].integer()}; }

bool isWellDestroyed(const TerritoryBuilding& building) {
  return building.isPlaced() && building.buildSpeed() < 0 &&
         building.currentHP() < building.HPMax() * kWellDestroyed;
}

}  // namespace

CityTile TerritoryBuilding::getPos() const { return tileOf(table["pos"]); }

void TerritoryBuilding::update() {
  double now = serviceFunctions::systemTime();
  double from = updateTime() > 0 ? updateTime() : now;
  currentHP(std::clamp(currentHP() + buildSpeed() * (now - from), 0.0, HPMax()));
  updateTime(now);
  remainCDTime(std::max(0.0, cdEndTime() - now));
}

allianceTerritoryAPI::allianceTerritoryAPI()
    : territory_(realm("allianceTerritory")), buildings_(territory_["buildings"].table()) {
  for (TerritoryBuilding building : buildings_) building.update();
}

List<TerritoryBuilding> allianceTerritoryAPI::select(std::initializer_list<int> bids) const {
  List<TerritoryBuilding> found;
  if (!module<realmWorld>().own().minfo().aid()) return found;
  for (TerritoryBuilding building : buildings_) {
    if (std::ranges::find(bids, building.bid()) == bids.end()) continue;
    building.update();
    found.push(building);
  }
  return found;
}

List<TerritoryBuilding> allianceTerritoryAPI::getAllianceMainBuildingInfo() const {
  return select({gAllianceBuilding::PALACE, gAllianceBuilding::LOW_PALACE});
}
List<TerritoryBuilding> allianceTerritoryAPI::getAllianceCannonBuildingInfo() const {
  return select({gAllianceBuilding::CANNON, gAllianceBuilding::HEIGHT_CANNON});
}

Table allianceTerritoryAPI::getAllianceFlagInfo() const {
  Table ranking;
  for (const Value& entry : territory_["flagBuilders"].table().values()) {
    auto lord = module<realmWorld>().lord(entry["uid"]);
    if (!lord) continue;
    ranking.push(Table{{"uid", entry["uid"]},
                       {"nickname", lord->uinfo().nickName()},
                       {"iconID", lord->uinfo().iconID()},
                       {"avatar", lord->uinfo().avatar()},
                       {"count", entry["count"]}});
  }
  return ranking;
}

Table allianceTerritoryAPI::getBurningBuildingList() const {
  Table burning;
  for (const TerritoryBuilding& building : buildings_)
    if (building.isPlaced() && building.buildSpeed() < 0)
      burning.push(Table{{"bid", building.bid()},
                         {"pos", building.table["pos"]},
                         {"state", building.buildingState()}});
  return burning;
}

Table allianceTerritoryAPI::getPlacedBuildings() const {
  Table placed;
  for (const TerritoryBuilding& building : buildings_)
    if (building.isPlaced())
      placed.push(Table{{"bid", building.bid()}, {"pos", building.table["pos"]}});
  return placed;
}

std::optional<CityTile> allianceTerritoryAPI::getMainBuildingPos(int bid) const {
  for (const TerritoryBuilding& building : select({bid}))
    if (building.isPlaced()) return building.getPos();
  return {};
}

std::optional<CityTile> allianceTerritoryAPI::getAlliancePlacePos() const {
  auto palace = getMainBuildingPos(gAllianceBuilding::PALACE);
  return palace ? palace : getMainBuildingPos(gAllianceBuilding::LOW_PALACE);
}

allianceTerritoryAPI::WellDestroyed allianceTerritoryAPI::getWellDestroyBuildingNum() const {
  WellDestroyed result;
  if (!module<realmWorld>().own().minfo().aid()) return result;
  for (const TerritoryBuilding& building : buildings_) result.count += isWellDestroyed(building);
  result.isBurning = result.count > 0;
  return result;
}

int allianceTerritoryAPI::countOf(int bid) const {
  int count = 0;
  for (const TerritoryBuilding& building : select({bid})) count += building.isPlaced();
  return count;
}

// ---- taxes

Table allianceTerritoryAPI::getTaxWarehouseData() const { return territory_["taxes"].table(); }
double allianceTerritoryAPI::getTaxResourceLimit(const Value& resId) const {
  return territory_["taxLimits"].table().byId(resId).num();
}

// ---- requests

// One that isn't on the map; flags are made as long as the alliance may have more.
std::optional<TerritoryBuilding> allianceTerritoryAPI::unplaced(int bid) {
  long long last = 0;
  for (const TerritoryBuilding& building : buildings_) {
    if (building.bid() == bid && !building.isPlaced()) return building;
    last = std::max(last, (long long)building.id().num());
  }
  if (bid != gAllianceBuilding::FLAG || getAllianceFlagCount() >= getCurrentFlagLimit()) return {};
  buildings_.push(Table{{"id", last + 1}, {"bid", bid}, {"HPMax", kFlagHP}});
  return buildings_[buildings_.size()];
}

void allianceTerritoryAPI::placeAllianceBuilding(int bid, CityTile tile) {
  if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::SET_BUILDING))
    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  std::optional<TerritoryBuilding> building = unplaced(bid);
  if (!building) return refuse(gErrDef::Err_BUILD_NOT_FOUND);
  const double now = serviceFunctions::systemTime();
  building->table.set("pos", Table{{"x", tile.x}, {"y", tile.y}});
  building->status(gAllianceBuildingStatus::BUILD);
  building->buildingState(gAllianceBuildingWorldState::build);
  building->currentHP(0);
  building->buildSpeed(building->HPMax() / kBuildTime);
  building->buildStateTime(now + kBuildTime);
  building->updateTime(now);
  answer("MESSAGE_ALLIANCE_BUILDING_CHANGE",
         {{"bid", bid}, {"id", building->id()}, {"notifyType", "build"}});
}

void allianceTerritoryAPI::demolishAllianceBuilding(const Value& id, const Value& bid) {
  if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::SET_BUILDING))
    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  for (TerritoryBuilding building : buildings_) {
    if (!(building.id().num() == id.num()) || !building.isPlaced()) continue;
    building.table.set("pos", {});
    building.status(gAllianceBuildingStatus::NONE);
    building.buildingState(gAllianceBuildingWorldState::NONE);
    building.buildSpeed(0);
    module<allianceLog>().add(gALogType::RECYCLING_BUILDING, {{"bid", bid}});
    return answer("MESSAGE_ALLIANCE_BUILDING_CHANGE",
                  {{"bid", bid}, {"id", id}, {"notifyType", "destroy"}});
  }
  refuse(gErrDef::Err_BUILD_NOT_FOUND);
}

void allianceTerritoryAPI::reqAllianceGetTerritoryIncome() {
  auto income = module<allianceLargeRes>().claimIncome();
  answer("MESSAGE_ALLIANCE_ALLIANCE_SHOW_GAIN_ITEMS", {{"items", income.items}});
  announce("MESSAGE_ALLIANCE_ALLIANCE_PLAYER_RES_UPDATE", {{"data", income.left}});
}

void allianceTerritoryAPI::allocateTaxes(const Value& resId) {
  Table tax = getTaxWarehouseData().byId(resId).table();
  double least = tax["allocateMin"]["min"].num();
  if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::ALLOCATE_TAXES) ||
      tax["count"].num() < least)
    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  realmWorld& world = module<realmWorld>();
  auto alliance = world.alliance(world.own().minfo().aid());
  double share = tax["count"].num() / std::max(1, alliance->getMemberCount());
  tax.set("count", 0);
  playerGoods::gain(resId, std::floor(share));
  territory_["taxRecords"].table().insert(
      1, Table{{"uid", world.own().minfo().uid()},
               {"t", serviceFunctions::systemTime()},
               {"res", Table{{"id", resId}, {"num", std::floor(share)}}}});
  answer("MESSAGE_ALLIANCE_GIVETAX_SUCCESS", {{"resId", resId}});
}

void allianceTerritoryAPI::loadTaxRecordList(const Value& nextFlag, int count) {
  Table records = territory_["taxRecords"].table(), page;
  int first = std::max(1, nextFlag.integer(1)), next = first + std::max(1, count);
  for (int i = first; i < next && i <= records.size(); ++i) {
    Table record = records[i].table().copy();
    if (auto lord = module<realmWorld>().lord(record["uid"])) {
      PlayerInfo player = lord->uinfo();
      record.set("uInfo", Table{{"allianceAbbr", player.allianceAbbr()},
                                {"nickname", player.nickName()},
                                {"userIcon", player.iconID()},
                                {"avatar", player.avatar()},
                                {"uid", player.uid()}});
    }
    page.push(record);
  }
  answer("MESSAGE_ALLIANCE_GET_TAXRECORD_SUCCESS",
         {{"data", page}, {"more", next <= records.size()}, {"nextReqFlag", next}});
}
