#include "app/state/allianceWorks/allianceTerritoryAPI.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceBuildingltCtrl.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/kingdomMapUtil.h"

PLAYER_MODULE(allianceTerritoryAPI);

static const FeatureEntry<AllianceChange> allianceChange(
    {.founded = [] { module<allianceTerritoryAPI>().clear(); },
     .getOwned = [] { return module<allianceTerritoryAPI>().getOwned(); }});

namespace {

constexpr double kWellDestroyed = 0.3;     // of the hit points
constexpr double kWorkOfSoldier = 0.0005;  // hit points a second
constexpr double kLeastWork = 1;
constexpr double kFlagHP = 30000;
constexpr double kHour = 3600;

CityTile tileOf(const Value& pos) { return {pos["x"].integer(), pos["y"].integer()}; }

bool isTornDown(const TerritoryBuilding& building) {
  return building.buildingState() == gAllianceBuildingWorldState::dismantle;
}

bool isWellDestroyed(const TerritoryBuilding& building) {
  return building.isPlaced() && isTornDown(building) &&
         building.currentHP() < building.HPMax() * kWellDestroyed;
}

bool needsSoldiers(const TerritoryBuilding& building) {
  if (!building.isPlaced()) return false;
  if (building.buildingState() == gAllianceBuildingWorldState::build)
    return building.buildSpeed() <= 0;
  return building.currentHP() < building.HPMax();
}

bool isPalace(int bid) {
  return bid == gAllianceBuilding::PALACE || bid == gAllianceBuilding::LOW_PALACE;
}

// Who may place such a building, and take it down again.
int permissionFor(int bid) {
  switch (bid) {
    case gAllianceBuilding::PALACE:
    case gAllianceBuilding::LOW_PALACE:
      return gAPermission::BANDD_PALACE;
    case gAllianceBuilding::CANNON:
    case gAllianceBuilding::HEIGHT_CANNON:
      return gAPermission::BANDD_CANNON;
    case gAllianceBuilding::FLAG:
      return gAPermission::BANDD_FLAG;
    default:
      return gAPermission::SET_BUILDING;
  }
}

bool mayTakeDown(int bid) {
  return isPalace(bid) ? module<realmWorld>().own().minfo().rank() == gAllianceRank::R6
                       : module<permissionCtrl>().hasPlayerPermission(permissionFor(bid));
}

}  // namespace

CityTile TerritoryBuilding::getPos() const { return tileOf(table["pos"]); }

void TerritoryBuilding::update() {
  const double now = serviceFunctions::systemTime();
  if (isPlaced() && buildSpeed() > 0) {
    const double left = std::min(HPMax(), std::max(0.0, buildStateTime() - now) * buildSpeed());
    currentHP(isTornDown(*this) ? left : HPMax() - left);
  }
  remainCDTime(std::max(0.0, cdEndTime() - now));
}

allianceTerritoryAPI::allianceTerritoryAPI()
    : territory_(realm("allianceTerritory")), buildings_(territory_["buildings"].table()) {
  for (TerritoryBuilding building : buildings_)
    if (building.isPlaced()) begin(building, building.buildingState(), building.buildSpeed());
  timer_ = Scheduler::main().every(1, [this](double) {
    advance();
    tellBadge();
  });
}

allianceTerritoryAPI::~allianceTerritoryAPI() { Scheduler::main().cancel(timer_); }

void allianceTerritoryAPI::clear() {
  for (TerritoryBuilding building : buildings_) {
    if (building.isPlaced()) takeDown(building);
    building.cdEndTime(0);
  }
  for (const Table::Entry& tax : getTaxWarehouseData()) tax.value.table().set("count", 0);
  territory_.merge({{"score", 0}, {"taxRecords", Table()}, {"flagBuilders", Table()}});
}

// Its hit points change at that speed from now on.
void allianceTerritoryAPI::begin(TerritoryBuilding building, int state, double speed) {
  building.buildingState(state);
  building.buildSpeed(speed);
  const double way =
      isTornDown(building) ? building.currentHP() : building.HPMax() - building.currentHP();
  building.buildStateTime(speed > 0 ? serviceFunctions::systemTime() + way / speed : 0);
}

void allianceTerritoryAPI::advance() {
  const double now = serviceFunctions::systemTime();
  for (TerritoryBuilding building : buildings_) {
    if (!building.isPlaced() || building.buildSpeed() <= 0 || building.buildStateTime() > now)
      continue;
    building.update();
    if (isTornDown(building)) {
      takeDown(building);
      continue;
    }
    building.status(gAllianceBuildingStatus::COMPLETE);
    begin(building, gAllianceBuildingWorldState::complete, 0);
    tell(building, "complete");
  }
}

// Buildings crumble and the income fills up by themselves.
void allianceTerritoryAPI::tellBadge() {
  const int count = getWellDestroyBuildingNum() + module<allianceLargeRes>().isAccumulaMax();
  if (count != std::exchange(toldBadge_, count))
    announce("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_BUILD}});
}

void allianceTerritoryAPI::tell(const TerritoryBuilding& building, const char* change) {
  announce("MESSAGE_ALLIANCE_BUILDING_CHANGE",
           {{"bid", building.bid()}, {"id", building.id()}, {"notifyType", change}});
}

void allianceTerritoryAPI::takeDown(TerritoryBuilding building) {
  const CityTile tile = building.getPos();
  building.table.set("pos", {});
  building.status(gAllianceBuildingStatus::NONE);
  building.buildingState(gAllianceBuildingWorldState::NONE);
  building.buildSpeed(0);
  building.currentHP(0);
  if (isPalace(building.bid()))
    building.cdEndTime(serviceFunctions::systemTime() + TIME_LIMITED_4_HOURS * kHour);
  tell(building, "destroy");
  const kingdomMapUtil::SplitId place{tile.x, tile.y, gMapObjTypeDef::mapObjTypeAllianceBuild,
                                      building.bid(), building.bid()};
  announce("MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE",
           {{"data", Table::list({Table{{"id", kingdomMapUtil::joinId(place)}}})}});
}

void allianceTerritoryAPI::setGuards(CityTile tile, double soldiers) {
  auto building = buildingAt(tile);
  if (!building) return;
  building->update();
  const int state = building->buildingState();
  const double speed = soldiers > 0 ? std::max(kLeastWork, soldiers * kWorkOfSoldier) : 0;
  if (state == gAllianceBuildingWorldState::build) {
    begin(*building, state, speed);
  } else if (speed > 0 && building->currentHP() < building->HPMax()) {
    begin(*building, gAllianceBuildingWorldState::recovering, speed);
  } else if (state == gAllianceBuildingWorldState::recovering) {
    begin(*building, gAllianceBuildingWorldState::complete, 0);
  } else {
    return;
  }
  tell(*building, "update");
}

std::optional<TerritoryBuilding> allianceTerritoryAPI::buildingAt(CityTile tile) const {
  for (const TerritoryBuilding& building : buildings_)
    if (building.isPlaced() && building.getPos() == tile) return building;
  return {};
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
  for (TerritoryBuilding building : buildings_) {
    building.update();
    if (needsSoldiers(building))
      burning.push(Table{{"bid", building.bid()},
                         {"pos", building.table["pos"]},
                         {"state", building.buildingState()}});
  }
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
  for (TerritoryBuilding building : buildings_) {
    building.update();
    result.count += isWellDestroyed(building);
  }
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
  buildings_.push(Table{{"id", last + 1}, {"bid", bid}, {"HPMax", kFlagHP}, {"remainCDTime", 0}});
  return buildings_[buildings_.size()];
}

Request allianceTerritoryAPI::placeAllianceBuilding(int bid, CityTile tile) {
  return putOff("allianceTerritoryAPI.placeAllianceBuilding", std::tie(bid, tile),
                [this](int bid, CityTile tile) {
                  if (!module<permissionCtrl>().hasPlayerPermission(permissionFor(bid)))
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  std::optional<TerritoryBuilding> building = unplaced(bid);
                  if (!building) return refuse(gErrDef::Err_BUILD_NOT_FOUND);
                  building->update();
                  if (building->remainCDTime() > 0) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  const Table cost = allianceBuildingltCtrl::getAllianceBuildCostRes1(
                      bid, isPalace(bid) ? Value() : Value(countOf(bid) + 1));
                  if (!module<allianceLargeRes>().payForBuilding(bid, cost))
                    return refuse(gErrDef::Err_RESOUCH_NOT_REACH);
                  building->table.set("pos", Table{{"x", tile.x}, {"y", tile.y}});
                  building->status(gAllianceBuildingStatus::BUILD);
                  building->currentHP(0);
                  begin(*building, gAllianceBuildingWorldState::build, 0);
                  answer("MESSAGE_ALLIANCE_BUILDING_CHANGE",
                         {{"bid", bid}, {"id", building->id()}, {"notifyType", "build"}});
                });
}

Request allianceTerritoryAPI::demolishAllianceBuilding(const Value& id, const Value& bid) {
  return putOff("allianceTerritoryAPI.demolishAllianceBuilding", std::tie(id, bid),
                [this](const Value& id, const Value& bid) {
                  if (!mayTakeDown(bid.integer())) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  for (TerritoryBuilding building : buildings_) {
                    if (building.id().num() != id.num() || !building.isPlaced()) continue;
                    if (isTornDown(building)) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                    module<allianceLog>().add(gALogType::RECYCLING_BUILDING, {{"bid", bid}});
                    takeDown(building);
                    return answer();
                  }
                  refuse(gErrDef::Err_BUILD_NOT_FOUND);
                });
}

Request allianceTerritoryAPI::reqAllianceGetTerritoryIncome() {
  return putOff("allianceTerritoryAPI.reqAllianceGetTerritoryIncome", [this] {
    auto income = module<allianceLargeRes>().claimIncome();
    answer("MESSAGE_ALLIANCE_ALLIANCE_SHOW_GAIN_ITEMS", {{"items", income.items}});
    announce("MESSAGE_ALLIANCE_ALLIANCE_PLAYER_RES_UPDATE", {{"data", income.left}});
    announce("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_BUILD}});
  });
}

Request allianceTerritoryAPI::allocateTaxes(const Value& resId) {
  return putOff("allianceTerritoryAPI.allocateTaxes", std::tie(resId), [this](const Value& resId) {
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
  });
}

Request allianceTerritoryAPI::loadTaxRecordList(const Value& nextFlag, int count) {
  return putOff("allianceTerritoryAPI.loadTaxRecordList", std::tie(nextFlag, count),
                [this](const Value& nextFlag, int count) {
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
                         {{"data", page}, {"more", next <= records.size()}, {"nextReqFlag", next}},
                         nextFlag);
                });
}
