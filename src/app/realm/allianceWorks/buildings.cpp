// The alliance's buildings on the world map, and the taxes in its warehouse.

#include <algorithm>
#include <cmath>
#include <optional>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/allianceWorks/damage.h"
#include "app/realm/allianceWorks/guards.h"
#include "app/realm/allianceWorks/strongholds.h"
#include "app/realm/allianceWorks/warehouse.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceNews.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceBuildingltCtrl.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/constantRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/kingdomMapUtil.h"
#include "app/state/world/realmMap.h"

namespace {

constexpr double kFlagHP = 30000;
constexpr double kWorkOfSoldier = 0.0005;  // hit points a second
constexpr double kLeastWork = 1;
constexpr double kHour = 3600;
constexpr double kLostInStorm = 0.25, kMending = 6 * kHour;

allianceTerritoryAPI& territory() { return module<allianceTerritoryAPI>(); }
Table land() { return records("allianceTerritory"); }

// Hit points a second that the building regains without soldiers.
double mendingOf(const TerritoryBuilding& building) {
  return building.HPMax() * kLostInStorm / kMending;
}

bool isPalace(int bid) {
  return bid == gAllianceBuilding::PALACE || bid == gAllianceBuilding::LOW_PALACE;
}

// The permission needed to place a building of type `bid` and, unless it is a palace, to take it
// down.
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

Table changeOf(const TerritoryBuilding& building, const char* change) {
  return {{"bid", building.bid()}, {"id", building.id()}, {"notifyType", change}};
}

void takeDown(TerritoryBuilding building) {
  const CityTile tile = building.getPos();
  building.table.set("pos", {});
  building.status(gAllianceBuildingStatus::NONE);
  building.buildingState(gAllianceBuildingWorldState::NONE);
  building.buildSpeed(0);
  building.currentHP(0);
  if (isPalace(building.bid()))
    building.cdEndTime(serviceFunctions::systemTime() + TIME_LIMITED_4_HOURS * kHour);
  push("MESSAGE_ALLIANCE_BUILDING_CHANGE", changeOf(building, "destroy"));
  const kingdomMapUtil::SplitId place{tile.x, tile.y, gMapObjTypeDef::mapObjTypeAllianceBuild,
                                      building.bid(), building.bid()};
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE",
       {{"data", Table::list({Table{{"id", kingdomMapUtil::joinId(place)}}})}});
}

// Returns a building of type `bid` that isn't on the map. Creates a new flag if all are on the map
// and the alliance may have more.
std::optional<TerritoryBuilding> unplaced(int bid) {
  List<TerritoryBuilding> buildings = territory().getBuildings();
  int last = 0;
  for (const TerritoryBuilding& building : buildings) {
    if (building.bid() == bid && !building.isPlaced()) return building;
    last = std::max(last, building.id().integer());
  }
  if (bid != gAllianceBuilding::FLAG ||
      territory().getAllianceFlagCount() >= territory().getCurrentFlagLimit())
    return {};
  return TerritoryBuilding(
      Table{{"id", last + 1}, {"bid", bid}, {"HPMax", kFlagHP}, {"remainCDTime", 0}});
}

// Adds the building to the alliance's list, unless it is already there.
void list(const TerritoryBuilding& building) {
  List<TerritoryBuilding> buildings = territory().getBuildings();
  for (const TerritoryBuilding& other : buildings)
    if (other.id() == building.id()) return;
  buildings.push(building);
}

const Rule place(allianceTerritoryAPI::place, [](int bid, int x, int y, int placed) -> Answer {
  if (!module<permissionCtrl>().hasPlayerPermission(permissionFor(bid)))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  // Each further building of a type costs more. If another was placed after the screen had counted
  // `placed`, the player has seen too low a price.
  if (territory().countOf(bid) > placed) return refusal(kHasChanged);
  std::optional<TerritoryBuilding> building = unplaced(bid);
  if (!building) return refusal(gErrDef::Err_BUILD_NOT_FOUND);
  if (building->cdEndTime() > serviceFunctions::systemTime())
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  const Table cost = allianceBuildingltCtrl::getAllianceBuildCostRes1(
      bid, isPalace(bid) ? Value() : Value(placed + 1));
  if (!warehouse::payForBuilding(bid, cost)) return refusal(gErrDef::Err_RESOUCH_NOT_REACH);
  list(*building);
  building->table.set("pos", Table{{"x", x}, {"y", y}});
  building->status(gAllianceBuildingStatus::BUILD);
  building->currentHP(0);
  building->builder(module<realmWorld>().own().minfo().uid());
  building->begin(gAllianceBuildingWorldState::build, 0);
  allianceNews::add(gALogType::SET_BUILDING,
                    {{"user", module<realmWorld>().own().uinfo().nickName()},
                     {"bid", bid},
                     {"pos", building->table["pos"]}});
  return {"MESSAGE_ALLIANCE_BUILDING_CHANGE", changeOf(*building, "build")};
});

const Rule demolish(allianceTerritoryAPI::demolishAllianceBuilding, [](int id, int bid) -> Answer {
  if (!mayTakeDown(bid)) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  for (const TerritoryBuilding& building : territory().getBuildings()) {
    if (building.id().num() != id || building.bid() != bid || !building.isPlaced()) continue;
    if (building.isTornDown()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
    allianceNews::add(gALogType::RECYCLING_BUILDING, {{"bid", bid}});
    takeDown(building);
    return {};
  }
  return refusal(gErrDef::Err_BUILD_NOT_FOUND);
});

// ---- taxes

bool isEnough(const Value& tax) { return tax["count"].num() >= tax["allocateMin"]["min"].num(); }

// Divides the taxes in that resource equally among the members.
void shareOut(ResourceId resId, const Alliance& alliance, long long leader) {
  Table tax = territory().getTaxWarehouseData().byId(resId).table();
  const double share = std::floor(tax["count"].num() / std::max(1, alliance.getMemberCount()));
  tax.set("count", 0);
  playerGoods::gain(resId.integer(), share);
  land()["taxRecords"].table().insert(1, Table{{"uid", leader},
                                               {"t", serviceFunctions::systemTime()},
                                               {"res", Table{{"id", resId}, {"num", share}}}});
}

const Rule grant(allianceTerritoryAPI::allocateTaxes, [](int resId) -> Answer {
  const realmWorld& world = module<realmWorld>();
  const auto alliance = world.alliance(world.own().minfo().aid());
  if (!alliance || !module<permissionCtrl>().hasPlayerPermission(gAPermission::ALLOCATE_TAXES) ||
      !isEnough(territory().getTaxWarehouseData().byId(resId)))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  shareOut(resId, *alliance, world.own().minfo().uid());
  return {"MESSAGE_ALLIANCE_GIVETAX_SUCCESS", {{"resId", resId}}};
});

// Leaders other than the player distribute the taxes each day, if enough has come in.
void grantAsLeader() {
  const realmWorld& world = module<realmWorld>();
  const auto alliance = world.alliance(world.own().minfo().aid());
  if (!alliance || alliance->property().leader() == world.own().minfo().uid()) return;
  for (const Table::Entry& tax : territory().getTaxWarehouseData()) {
    const Value resId = Value(tax.key).integer();
    if (!isEnough(tax.value)) continue;
    shareOut(resId, *alliance, alliance->property().leader());
    push("MESSAGE_ALLIANCE_GIVETAX_SUCCESS", {{"resId", resId}});
  }
}

const Rule readTaxes(
    allianceTerritoryAPI::loadTaxRecordList, [](const Value& nextFlag, int count) -> Answer {
      const Table entries = land()["taxRecords"].table();
      Table page;
      const int first = std::max(1, nextFlag.integer(1)), next = first + std::max(1, count);
      for (int i = first; i < next && i <= entries.size(); ++i) {
        Table entry = entries[i].table().copy();
        if (const auto lord = module<realmWorld>().lord(entry["uid"])) {
          const PlayerInfo player = lord->uinfo();
          entry.set("uInfo", Table{{"allianceAbbr", player.allianceAbbr()},
                                   {"nickname", player.nickName()},
                                   {"userIcon", player.iconID()},
                                   {"avatar", player.avatar()},
                                   {"uid", player.uid()}});
        }
        page.push(entry);
      }
      return {"MESSAGE_ALLIANCE_GET_TAXRECORD_SUCCESS",
              {{"data", page}, {"more", next <= entries.size()}, {"nextReqFlag", next}},
              nextFlag};
    });

// ---- changes over time

// Pays the player honour for each second that their soldiers build, up to a daily limit.
void payBuilder(const TerritoryBuilding& site, double now) {
  const CityTile tile = site.getPos();
  const double until = site.buildSpeed() > 0 ? std::min(now, site.buildStateTime()) : now;
  for (const MarchQueue& march : module<kingdomMapCtrl>().garrison(tile.x, tile.y)) {
    if (march.uid() != ownUid()) continue;
    const double since = std::max(march.statusStartTime(), march.data()["paidUntil"].num());
    const double seconds = std::floor(until - since);
    if (seconds < 1) continue;
    march.data().set("paidUntil", since + seconds);
    Table kingdom = records("kingdomMap");
    const double today = kingdom["todayBuildScore"].num();
    const double honour =
        std::min(constantRead::getValueByKey("ALLIANCE_BUILD_HONOR_LIMIT").num() - today,
                 constantRead::getValueByKey("ALLIANCE_BUILD_HONOR").num() * seconds);
    kingdom.set("todayBuildScore", today + honour);
    playerGoods::gain(gIDDef::ALLIANCE_HONOR, honour);
  }
}

void payBuilders(double now) {
  for (const TerritoryBuilding& site : territory().getBuildings())
    if (site.isPlaced() && site.buildingState() == gAllianceBuildingWorldState::build)
      payBuilder(site, now);
}

// Pays the builders for each day separately, because the daily limit of their honour is reset at
// midnight.
void payDays(double before, double now) {
  for (double midnight; (midnight = serviceFunctions::getTomorrowZeroHourUTC(before)) <= now;
       before = midnight) {
    payBuilders(midnight);
    records("kingdomMap").set("todayBuildScore", 0);
  }
  payBuilders(now);
}

void advance(double now) {
  for (TerritoryBuilding building : territory().getBuildings()) {
    const bool isDue = building.buildSpeed() > 0 && building.buildStateTime() <= now;
    // Also finishes a complete building where no soldiers work: `isDue` is false then.
    const bool isBuilt = building.buildingState() == gAllianceBuildingWorldState::build &&
                         building.currentHP() >= building.HPMax();
    if (!building.isPlaced() || !(isDue || isBuilt)) continue;
    const double end = isDue ? building.buildStateTime() : now;
    building.update();
    if (building.isTornDown()) {
      takeDown(building);
    } else {
      building.status(gAllianceBuildingStatus::COMPLETE);
      building.begin(gAllianceBuildingWorldState::complete, 0);
      push("MESSAGE_ALLIANCE_BUILDING_CHANGE", changeOf(building, "complete"));
    }
    if (!isPalace(building.bid())) continue;
    // The land's yield changes as of when the palace was finished or torn down, not as of now.
    const ItIsStill then(std::max(end, module<realmWorld>().own().minfo().joinTime()));
    countLand();
  }
}

// Updates the badge if its number has changed, for instance because buildings have decayed or the
// income has reached its limit.
void tellBadge() {
  const int count =
      territory().getWellDestroyBuildingNum() + module<allianceLargeRes>().isAccumulaMax();
  if (count == land()["toldBadge"].integer()) return;
  land().set("toldBadge", count);
  push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_BUILD}});
}

// Adds the taxes of the land to the tax warehouse: a share of the land's score each day, in hourly
// parts.
void raiseTaxes(double before, double now) {
  if (!module<realmWorld>().own().minfo().aid()) return;
  const double anHour = territory().getScore() * territory().getTaxPer() / 1000 / 24;
  const auto raisedUntil = [=](double time) {
    return std::floor(anHour * std::floor(time / kHour));
  };
  const double raised = raisedUntil(now) - raisedUntil(before);
  if (raised <= 0) return;
  for (const Table::Entry& e : territory().getTaxWarehouseData()) {
    Table tax = e.value.table();
    tax.set("count", std::min(territory().getTaxResourceLimit(e.key), tax["count"].num() + raised));
  }
}

// After a long absence, handles each midnight in turn, because distributing the taxes makes room
// for new ones.
void passTaxes(double before, double now) {
  for (double midnight; (midnight = serviceFunctions::getTomorrowZeroHourUTC(before)) <= now;
       before = midnight) {
    const ItIsStill then(midnight);
    raiseTaxes(before, midnight);
    grantAsLeader();
  }
  raiseTaxes(before, now);
}

const FeatureEntry<Clockwork> works({[](double before, double now) {
  payDays(before, now);
  advance(now);
  passTaxes(before, now);
  tellBadge();
}});

// When the player joins an alliance, adds the buildings that the map shows for it to its list.
void takeOver() {
  const long long own = module<realmWorld>().own().minfo().aid();
  const auto alliance = module<realmWorld>().alliance(own);
  for (const Value& row : records("mapObjects")["objects"].table().values()) {
    if (row["type"] != gMapObjTypeDef::mapObjTypeAllianceBuild || row["aid"] != own) continue;
    std::optional<TerritoryBuilding> building = unplaced(row["objId"].integer());
    if (!building) continue;
    list(*building);
    building->table.set("pos", Table{{"x", row["x"]}, {"y", row["y"]}});
    building->builder(alliance ? alliance->property().leader() : 0);
    building->currentHP(building->HPMax());
    building->status(gAllianceBuildingStatus::COMPLETE);
    building->begin(gAllianceBuildingWorldState::complete, 0);
  }
}

// An alliance that the player founds or joins doesn't take over the former alliance's buildings and
// taxes.
const FeatureEntry<AllianceChange> change({.founded =
                                               [] {
                                                 for (TerritoryBuilding building :
                                                      territory().getBuildings()) {
                                                   if (building.isPlaced()) takeDown(building);
                                                   building.cdEndTime(0);
                                                 }
                                                 for (const Table::Entry& tax :
                                                      territory().getTaxWarehouseData())
                                                   tax.value.table().set("count", 0);
                                                 land().set("taxRecords", Table());
                                                 takeOver();
                                               },
                                           .getOwned = [] { return land(); },
                                           .topic = "buildings"});

}  // namespace

void setGuards(CityTile tile, double soldiers) {
  auto building = territory().buildingAt(tile);
  if (!building) return;
  building->update();
  const int state = building->buildingState();
  const double work = soldiers > 0 ? std::max(kLeastWork, soldiers * kWorkOfSoldier) : 0;
  const bool isMended = work > 0 || state == gAllianceBuildingWorldState::recovering;
  if (state == gAllianceBuildingWorldState::build) {
    // If the building is already complete, `advance` finishes it as of the time when it was
    // completed.
    if (building->currentHP() >= building->HPMax()) return;
    building->begin(state, work);
  } else if (isMended && building->currentHP() < building->HPMax()) {
    building->begin(gAllianceBuildingWorldState::recovering, mendingOf(*building) + work);
  } else {
    return;
  }
  push("MESSAGE_ALLIANCE_BUILDING_CHANGE", changeOf(*building, "update"));
}

void damageBuilding(CityTile place) {
  for (TerritoryBuilding building : territory().getBuildings()) {
    if (!building.isPlaced() || !(building.getPos() == place)) continue;
    building.update();
    const int state = building.buildingState();
    if (state != gAllianceBuildingWorldState::complete &&
        state != gAllianceBuildingWorldState::recovering)
      continue;
    building.currentHP(std::floor(building.currentHP() * (1 - kLostInStorm)));
    building.begin(gAllianceBuildingWorldState::recovering, mendingOf(building));
    push("MESSAGE_ALLIANCE_BUILDING_CHANGE", changeOf(building, "update"));
  }
}

// Records a fallen building, with the additional fields `more`. Its alliance rebuilds it after some
// days.
static void noteFallen(CityTile place, int bid, const Table& more) {
  constexpr double kRebuilding = 3 * 24 * kHour;
  Table map = records("mapObjects"), fallen = map["fallen"].table();
  Table building{{"back", serviceFunctions::systemTime() + kRebuilding},
                 {"x", place.x},
                 {"y", place.y},
                 {"bid", bid}};
  building.merge(more);
  fallen.push(building);
  map.set("fallen", fallen);
}

double damageForeignBuilding(CityTile place) {
  const double now = serviceFunctions::systemTime();
  const auto isThere = [&](const Value& at) { return at["x"] == place.x && at["y"] == place.y; };
  double left = 0;
  // The buildings of the player's former alliances are recorded with their hit points. For all
  // others, only the share of the hit points that is left is recorded, as `durability`.
  for (const Table::Entry& e : records("alliances")["estates"].table())
    for (TerritoryBuilding building : List<TerritoryBuilding>(e.value["buildings"]["buildings"])) {
      if (!building.isPlaced() || !isThere(building.table["pos"])) continue;
      building.update();
      building.currentHP(building.currentHP() - building.HPMax() * kLostInStorm);
      left = building.currentHP() / building.HPMax();
      if (left > 0) {
        building.begin(gAllianceBuildingWorldState::recovering, mendingOf(building));
      } else {
        building.table.set("pos", {});
        noteFallen(place, building.bid(), {{"aid", e.key.text()}, {"id", building.id()}});
      }
    }
  Table objects = records("mapObjects")["objects"].table();
  for (int i = objects.size(); i > 0; --i) {
    Table object = objects[i].table();
    if (!isThere(object) || object["type"] != gMapObjTypeDef::mapObjTypeAllianceBuild) continue;
    const double mended = (now - object["stormTime"].num()) / kMending * kLostInStorm;
    left = std::min(1.0, object["durability"].num(1) + std::max(0.0, mended)) - kLostInStorm;
    object.merge({{"durability", left}, {"stormTime", now}});
    if (left > 0) continue;
    objects.remove(i);
    object.merge({{"durability", {}}, {"stormTime", {}}});
    noteFallen(place, object["objId"].integer(), {{"object", object}});
  }
  if (left <= 0) {
    module<realmMap>().load();
    push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE");
  }
  return left;
}
