/*
 * Combines the fixed rules of a mine, read from the config table by `bid`, with its changing state
 * in the `allianceMines` records. `setBuildingStatus` moves a mine through its phases and stamps
 * the position, work and times from which the getters derive progress, remaining seconds and the
 * yield of a march. The soldiers at work aren't stored with the mine but looked up on the kingdom
 * map by its id and tile.
 */
#include "app/state/world/allianceBuild.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/configTable.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/digging.h"
#include "app/state/world/kingdomMapCtrl.h"

PLAYER_MODULE(allianceBuild);

namespace {

constexpr double kHour = 3600;
constexpr CityTile kUsualTile{404, 411};  // where a mine is placed if no tile is given

// The conditions that an alliance must meet to build a mine.
enum Condition { kFlags = 1, kScore = 2, kMembers = 3 };

const ConfigTable buildings("allianceBuilding");

Table rulesOf(SiteId bid) { return buildings.rows()["mines"].table().byId(bid).table(); }

std::optional<Alliance> ownAlliance() {
  const realmWorld& world = module<realmWorld>();
  return world.alliance(world.own().minfo().aid());
}

// Without an alliance the result is 0, so a condition with an aim above 0 stays unmet. An id other
// than `kFlags` and `kScore` is counted as members.
double reached(int condition) {
  auto alliance = ownAlliance();
  if (!alliance) return 0;
  if (condition == kFlags) return module<allianceTerritoryAPI>().getAllianceFlagCount();
  return condition == kScore ? alliance->property().bonus() : alliance->getMemberCount();
}

List<AllianceMine> mines() { return records("allianceMines")["mines"]; }

kingdomMapCtrl::Gathering workersOf(const AllianceMine& mine) {
  const CityTile tile = mine.getPos();
  return module<kingdomMapCtrl>().getSuperResCollInfo(mine.iid(), tile.x, tile.y);
}

}  // namespace

// ---- a mine

int AllianceMine::getBuildingStatus() const {
  // The stored status counts only for a mine on the map. For the others the phase is worked out
  // here, and unmet conditions come first: such a mine is LOCK even if another mine is already
  // placed.
  if (isPlaced()) return status();
  for (const Value& condition : getCondOfSetBuilding().values())
    if (condition["cur"].num() < condition["aim"].num()) return gAllianceBuildingStatus::LOCK;
  // This mine isn't placed at this point, so a placed one found here is a different mine, and a
  // single one bars the rest.
  for (const AllianceMine& other : module<allianceBuild>().getBuildingList())
    if (other.isPlaced()) return gAllianceBuildingStatus::UNSET;
  return gAllianceBuildingStatus::FREE;
}

CityTile AllianceMine::getPos() const {
  return {table["pos"]["x"].integer(), table["pos"]["y"].integer()};
}

double AllianceMine::getNeedBonus() const { return rulesOf(bid())["bonus"].num(); }
// Copied in depth, so that a caller who changes the list leaves the shared config rows alone.
Table AllianceMine::getNeedBuildRes() const { return rulesOf(bid())["res"].table().deepCopy(); }
double AllianceMine::getMaxNumOfSoldier() const { return rulesOf(bid())["soldiers"].num(); }
int AllianceMine::getMaxNumOfQueue() const { return rulesOf(bid())["queues"].integer(); }

AllianceMine::Work AllianceMine::getBuildValueInfo() const {
  const double total = rulesOf(bid())["work"].num();
  // Capped at the total and rounded down, so the last unit shows only once it is fully done.
  return {std::floor(std::min(buildValue(), total)), total};
}

double AllianceMine::getCurNumOfSoldier() const { return isPlaced() ? workersOf(*this).num : 0; }

// For example, 1000 soldiers do 1000 * 0.002 = 2 units of work per second, so 301 missing units
// take 150.5 seconds, given as 151. The check for soldiers also prevents a division by zero.
double AllianceMine::getBuildRemainTime() const {
  const double soldiers = getCurNumOfSoldier();
  if (status() != gAllianceBuildingStatus::BUILD || soldiers <= 0) return 0;
  const Work work = getBuildValueInfo();
  return std::ceil((work.total - work.current) / (soldiers * kWorkOfSoldier));
}

double AllianceMine::getRemainLifeTime() const {
  if (status() != gAllianceBuildingStatus::COMPLETE) return 0;
  return std::max(0.0, lifeEndTime() - serviceFunctions::systemTime());
}

Table AllianceMine::getCondOfSetBuilding() const {
  Table conditions;
  for (const Value& rule : rulesOf(bid())["conditions"].table().values())
    conditions.push(
        Table{{"id", rule["id"]}, {"aim", rule["aim"]}, {"cur", reached(rule["id"].integer())}});
  return conditions;
}

// ---- the list of mines

bool allianceBuild::isMine(SiteId bid) { return !rulesOf(bid).isEmpty(); }

List<AllianceMine> allianceBuild::getBuildingList() const {
  return ownAlliance() ? mines() : List<AllianceMine>();
}

std::optional<AllianceMine> allianceBuild::find(SiteId bid) const {
  for (const AllianceMine& mine : getBuildingList())
    if (mine.bid() == bid.num()) return mine;
  return {};
}

// Both ids must match. If the mine of that `bid` has another `iid`, the caller gets the error and
// an empty record.
allianceBuild::Found allianceBuild::getBuilding(SiteId bid, PlacedId iid) const {
  auto mine = find(bid);
  if (!mine || mine->iid() != iid.num()) return {gErrDef::Err_BUILD_NOT_FOUND, {}};
  return {gErrDef::Err_None, *mine};
}

// Pictures are numbered from 2: mine 3721 has "map_resource_2" and mine 3723 has "map_resource_4".
std::string allianceBuild::pictureOf(SiteId bid) {
  return "map_resource_" + std::to_string(2 + bid.integer() - kFirstMine);
}
// Relies on the resource ids following `FOOD` without gaps, in the same order as the mine ids.
int allianceBuild::resourceOf(SiteId bid) { return gIDDef::FOOD + bid.integer() - kFirstMine; }
int allianceBuild::castleLvToDig(SiteId bid) { return rulesOf(bid)["castleLv"].integer(); }

Table allianceBuild::dugBy(const MarchQueue& march) const {
  // Search all mines: the player may just have left the alliance that the mine belongs to.
  const std::vector<Value> all = mines().table.values();
  const auto at = std::ranges::find_if(
      all, [&](const Value& mine) { return mine["bid"] == march.to()["objId"]; });
  // Digging yields something only at a finished mine, and a march with another target finds no
  // mine at all.
  if (at == all.end() || AllianceMine(*at).status() != gAllianceBuildingStatus::COMPLETE) return {};
  const AllianceMine mine = *at;
  const Table before = march.data()["dug"].table();  // what was dug before the last change of speed
  // Counting starts at the latest of three times: the mine was finished, the march began its
  // present status, or the amount in `dug` was last settled. What was dug before `until` is
  // already in `num` and must not be counted twice.
  const double from = std::max({mine.finishTime(), march.statusStartTime(), before["until"].num()});
  // Digging stops when the mine disappears. Keeping `until` at or after `from` rules out a
  // negative span and gives the clamp below the ordered bounds it requires.
  const double until = std::max(from, std::min(mine.lifeEndTime(), serviceFunctions::systemTime()));
  // Splits the span in two: `speed` applies up to `boostEnd` and `speedAfter` from then on.
  // Without a stored end, the whole span runs at `speed`.
  const double boostEnd = std::clamp(before["boostEnd"].num(until), from, until);
  const int resource = resourceOf(mine.bid());
  const double speed = before["speed"].num(diggingSpeed(march, resource));
  const double sinceThen =
      speed * (boostEnd - from) + before["speedAfter"].num() * (until - boostEnd);
  // Speeds are per hour and times in seconds. With 100 already dug, 60 seconds at 3600 and 60 more
  // at 1800 add 60 + 30, which makes 190. Less than one whole unit yields an empty table.
  const double num = std::floor(before["num"].num() + sinceThen / kHour);
  return num > 0 ? Table::list({Table{{"id", resource}, {"num", num}}}) : Table();
}

void allianceBuild::setBuildingStatus(SiteId bid, int status, std::optional<CityTile> tile) {
  auto mine = find(bid);
  if (!mine) return;
  // Loads the marches now, since loading looks up their targets on the map, which is about to
  // change.
  module<KingdomMapCell>();
  const auto tell = [&](const char* change) {
    announce("MESSAGE_ALLIANCE_BUILDING_CHANGE",
             {{"bid", mine->bid()}, {"id", mine->iid()}, {"notifyType", change}});
  };
  mine->status(status);
  // `isPlaced` goes by the position and not by the status, so the two have to change together.
  // This branch returns early, so that no tile is assigned below.
  if (status == gAllianceBuildingStatus::NONE) {
    mine->table.set("pos", {});
    return tell("destroy");
  }
  // Runs only when the mine comes onto the map, so a later call keeps its tile and, in the BUILD
  // phase, its work. A mine set straight to COMPLETE gets its tile here too.
  if (!mine->isPlaced()) {
    const CityTile place = tile.value_or(kUsualTile);
    mine->table.set("pos", Table{{"x", place.x}, {"y", place.y}});
    mine->buildValue(0);
    mine->countedTime(serviceFunctions::systemTime());
  }
  // Fills the work up to the total, whatever the soldiers had reached. Both times come from the
  // same `now`, so they lie exactly one `life` apart, and `dugBy` counts between them.
  if (status == gAllianceBuildingStatus::COMPLETE) {
    const double now = serviceFunctions::systemTime();
    mine->buildValue(rulesOf(bid)["work"].num());
    mine->finishTime(now);
    mine->lifeEndTime(now + rulesOf(bid)["life"].num());
  }
  tell(status == gAllianceBuildingStatus::COMPLETE ? "complete" : "build");
  announce("MESSAGE_ALLIANCE_BUILD_INFOLIST_REFRESH");
}

// ---- requests

Request allianceBuild::placeBuilding(SiteId bid, CityTile tile) {
  return place(bid, tile.x, tile.y);
}
