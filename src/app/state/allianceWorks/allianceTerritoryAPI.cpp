/*
 * Answers questions about the alliance's buildings and taxes from the territory's records. Hit
 * points that change with time aren't counted step by step: begin() stores when the change will
 * end, and update() works back from the time left. Queries that judge a building by its hit points
 * therefore update it first. Counts and positions consider only buildings that are on the map,
 * since the records also hold those that aren't placed.
 */
#include "app/state/allianceWorks/allianceTerritoryAPI.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/base/configTable.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceTerritoryAPI);

namespace {

// Below this share of its hit points, a building is nearly destroyed.
constexpr double kWellDestroyed = 0.3;
constexpr int kMoreFlags = 35002;  // alliance technology that raises the flag limit

const ConfigTable buildingTypes("allianceBuilding");

Table territory() { return records("allianceTerritory"); }

// A damaged building that isn't being torn down doesn't count, however low it is. With an HPMax of
// 1000, 299 counts and 300 doesn't.
bool isWellDestroyed(const TerritoryBuilding& building) {
  return building.isPlaced() && building.isTornDown() &&
         building.currentHP() < building.HPMax() * kWellDestroyed;
}

bool needsSoldiers(const TerritoryBuilding& building) {
  // A building under construction is below its maximum simply because it is unfinished, so it is
  // left out while it makes progress. At a speed of 0 it has stalled and does need soldiers.
  const bool isGrowing =
      building.buildingState() == gAllianceBuildingWorldState::build && building.buildSpeed() > 0;
  return building.isPlaced() && !isGrowing && building.currentHP() < building.HPMax();
}

}  // namespace

// Has a meaning only while isPlaced() is true, so check that first.
CityTile TerritoryBuilding::getPos() const {
  return {table["pos"]["x"].integer(), table["pos"]["y"].integer()};
}

bool TerritoryBuilding::isTornDown() const {
  return buildingState() == gAllianceBuildingWorldState::dismantle;
}

// Calculates what has changed with time. The client and the realm both do this, with the same
// result.
void TerritoryBuilding::update() {
  const RecordsGoOn passes;
  const double now = serviceFunctions::systemTime();
  if (isPlaced() && buildSpeed() > 0) {
    // The time left times the speed is the way still to go: the remaining hit points when torn
    // down, otherwise the missing ones. With an HPMax of 1000, a speed of 2 and 100 seconds left,
    // that is 200, so the building has 200 or 800 hit points. After the end the way is 0, and the
    // cap at HPMax keeps a distant end from pushing the result below 0.
    const double left = std::min(HPMax(), std::max(0.0, buildStateTime() - now) * buildSpeed());
    currentHP(std::floor(isTornDown() ? left : HPMax() - left));
  }
  remainCDTime(std::max(0.0, cdEndTime() - now));
}

// Starts from the stored hit points without updating them, so call update() before changing the
// state of a building whose hit points are moving.
void TerritoryBuilding::begin(int state, double speed) {
  buildingState(state);
  buildSpeed(speed);
  // The new state must already be set, because isTornDown() reads it. From 600 of 1000 hit points
  // at a speed of 4, tearing down takes 150 seconds and building 100. A speed of 0 stores no end,
  // and update() then leaves the hit points alone.
  const double way = isTornDown() ? currentHP() : HPMax() - currentHP();
  buildStateTime(speed > 0 ? serviceFunctions::systemTime() + way / speed : 0);
}

// ---- buildings

List<TerritoryBuilding> allianceTerritoryAPI::getBuildings() const {
  return territory()["buildings"];
}
// The technology adds 0 without an alliance or while its group is closed, which leaves the base
// limit. Fractions of the bonus are cut off.
int allianceTerritoryAPI::getCurrentFlagLimit() const {
  return territory()["flagLimit"].integer() + int(module<allianceScience>().getBonus(kMoreFlags));
}
// The limit with the flags' technology at its highest level.
int allianceTerritoryAPI::getFlagLimit() const {
  const int most = allianceltCtrl::scienceAttr(kMoreFlags, "maxLv").integer();
  return territory()["flagLimit"].integer() +
         int(allianceltCtrl::getScienceValue(kMoreFlags, most).value);
}
int allianceTerritoryAPI::getCurrentBatteryLimit() const {
  return territory()["batteryLimit"].integer();
}
int allianceTerritoryAPI::getBatteryLimit() const {
  return territory()["batteryLimitMax"].integer();
}

// The territory's points: the same number for each tile that the finished buildings hold.
double allianceTerritoryAPI::getScore() const {
  constexpr double kOfTile = 10;
  double score = 0;
  for (const TerritoryBuilding& building : getBuildings()) {
    // A building that is being torn down still holds its land and keeps its points.
    if (!building.isPlaced() || building.buildingState() == gAllianceBuildingWorldState::build)
      continue;
    const Value land = buildingTypes.rows()["sizes"].table().byId(building.bid());
    // The land is a square that reaches `radioation` tiles beyond the building on both sides. A
    // size of 3 with a radioation of 4 makes a side of 11, so 121 tiles and 1210 points.
    const double side = land["size"].num() + 2 * land["radioation"].num();
    score += side * side * kOfTile;
  }
  return score;
}

// Compares with the one tile stored as the building's position, so other tiles that the building
// covers don't match.
std::optional<TerritoryBuilding> allianceTerritoryAPI::buildingAt(CityTile tile) const {
  for (const TerritoryBuilding& building : getBuildings())
    if (building.isPlaced() && building.getPos() == tile) return building;
  return {};
}

// Includes buildings that aren't placed, so callers that want those on the map must test
// isPlaced(). Without an alliance the list is empty.
List<TerritoryBuilding> allianceTerritoryAPI::select(std::initializer_list<int> bids) const {
  List<TerritoryBuilding> found;
  if (!module<realmWorld>().own().minfo().aid()) return found;
  for (TerritoryBuilding building : getBuildings()) {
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
  std::vector<Table> ranking;
  for (const TerritoryBuilding& flag : getBuildings()) {
    const auto lord = module<realmWorld>().lord(flag.builder());
    // A flag whose builder the realm doesn't know is left out, as there would be no name to show.
    if (flag.bid() != gAllianceBuilding::FLAG || !flag.isPlaced() || !lord) continue;
    auto entry = std::ranges::find_if(
        ranking, [&](const Table& other) { return other["uid"].num() == flag.builder(); });
    if (entry != ranking.end()) {
      entry->set("count", (*entry)["count"].num() + 1);
    } else {
      ranking.push_back({{"uid", flag.builder()},
                         {"nickname", lord->uinfo().nickName()},
                         {"iconID", lord->uinfo().iconID()},
                         {"avatar", lord->uinfo().avatar()},
                         {"count", 1}});
    }
  }
  // The stable sort keeps members with equal counts in the order in which their first flags appear
  // in the records.
  std::ranges::stable_sort(
      ranking, [](const Table& a, const Table& b) { return a["count"].num() > b["count"].num(); });
  return Table::listOf(ranking);
}

Table allianceTerritoryAPI::getBurningBuildingList() const {
  Table burning;
  for (TerritoryBuilding building : getBuildings()) {
    // Must come before the test, which would otherwise judge the hit points of the last update.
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
  for (const TerritoryBuilding& building : getBuildings())
    if (building.isPlaced())
      placed.push(Table{{"bid", building.bid()}, {"pos", building.table["pos"]}});
  return placed;
}

std::optional<CityTile> allianceTerritoryAPI::getMainBuildingPos(int bid) const {
  for (const TerritoryBuilding& building : select({bid}))
    if (building.isPlaced()) return building.getPos();
  return {};
}

// A placed PALACE wins; LOW_PALACE is the fallback.
std::optional<CityTile> allianceTerritoryAPI::getAlliancePlacePos() const {
  auto palace = getMainBuildingPos(gAllianceBuilding::PALACE);
  return palace ? palace : getMainBuildingPos(gAllianceBuilding::LOW_PALACE);
}

// Stricter than getBurningBuildingList: a building torn down to half its hit points is listed
// there but not counted here.
allianceTerritoryAPI::WellDestroyed allianceTerritoryAPI::getWellDestroyBuildingNum() const {
  WellDestroyed result;
  if (!module<realmWorld>().own().minfo().aid()) return result;
  for (TerritoryBuilding building : getBuildings()) {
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

Table allianceTerritoryAPI::getTaxWarehouseData() const { return territory()["taxes"].table(); }
double allianceTerritoryAPI::getTaxResourceLimit(ResourceId resId) const {
  return territory()["taxLimits"].table().byId(resId).num();
}
double allianceTerritoryAPI::getTaxPer() const { return territory()["taxPer"].num(); }

// ---- requests

Request allianceTerritoryAPI::placeAllianceBuilding(int bid, CityTile tile) {
  // The number is taken before the new building exists: with 3 flags on the map, the order for the
  // fourth carries 3.
  return place(bid, tile.x, tile.y, countOf(bid));
}
