#include "app/state/world/allianceBuild.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/configTable.h"
#include "app/state/base/putOff.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/digging.h"
#include "app/state/world/kingdomMapCtrl.h"

PLAYER_MODULE(allianceBuild);

namespace {

constexpr double kWorkOfSoldier = 0.002;  // a second
constexpr double kHour = 3600;
constexpr int kFirstBid = 3721;
constexpr CityTile kUsualTile{404, 411};  // for phases

// What must hold before a mine may be built.
enum Condition { kFlags = 1, kScore = 2, kMembers = 3 };

const ConfigTable buildings("allianceBuilding");

Table rulesOf(const Value& bid) { return buildings.rows()["mines"].table().byId(bid).table(); }

std::optional<Alliance> ownAlliance() {
  const realmWorld& world = module<realmWorld>();
  return world.alliance(world.own().minfo().aid());
}

double reached(int condition) {
  auto alliance = ownAlliance();
  if (!alliance) return 0;
  if (condition == kFlags) return module<allianceTerritoryAPI>().getAllianceFlagCount();
  return condition == kScore ? alliance->property().bonus() : alliance->getMemberCount();
}

kingdomMapCtrl::Gathering workersOf(const AllianceMine& mine) {
  const CityTile tile = mine.getPos();
  return module<kingdomMapCtrl>().getSuperResCollInfo(mine.iid(), tile.x, tile.y);
}

}  // namespace

// ---- a mine

int AllianceMine::getBuildingStatus() const {
  if (isPlaced()) return status();
  for (const Value& condition : getCondOfSetBuilding().values())
    if (condition["cur"].num() < condition["aim"].num()) return gAllianceBuildingStatus::LOCK;
  for (const AllianceMine& other : module<allianceBuild>().getBuildingList())
    if (other.isPlaced()) return gAllianceBuildingStatus::UNSET;
  return gAllianceBuildingStatus::FREE;
}

CityTile AllianceMine::getPos() const {
  return {table["pos"]["x"].integer(), table["pos"]["y"].integer()};
}

double AllianceMine::getNeedBonus() const { return rulesOf(bid())["bonus"].num(); }
Table AllianceMine::getNeedBuildRes() const { return rulesOf(bid())["res"].table().deepCopy(); }
double AllianceMine::getMaxNumOfSoldier() const { return rulesOf(bid())["soldiers"].num(); }
int AllianceMine::getMaxNumOfQueue() const { return rulesOf(bid())["queues"].integer(); }

AllianceMine::Work AllianceMine::getBuildValueInfo() const {
  const double total = rulesOf(bid())["work"].num();
  return {std::floor(std::min(buildValue(), total)), total};
}

double AllianceMine::getCurNumOfSoldier() const { return isPlaced() ? workersOf(*this).num : 0; }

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

// ---- all mines

allianceBuild::allianceBuild()
    : mines_(realm("allianceMines")["mines"].table()),
      workedUntil_(serviceFunctions::systemTime()) {
  // By the clock: members dig on while the client is in the background.
  timer_ = Scheduler::main().every(1, [this](double) {
    const double before = std::exchange(workedUntil_, serviceFunctions::systemTime());
    advance(workedUntil_ - before);
  });
}

allianceBuild::~allianceBuild() { Scheduler::main().cancel(timer_); }

bool allianceBuild::isMine(const Value& bid) { return !rulesOf(bid).isEmpty(); }

List<AllianceMine> allianceBuild::getBuildingList() const {
  return ownAlliance() ? mines_ : List<AllianceMine>();
}

std::optional<AllianceMine> allianceBuild::find(const Value& bid) const {
  for (const AllianceMine& mine : getBuildingList())
    if (mine.bid() == bid.num()) return mine;
  return {};
}

allianceBuild::Found allianceBuild::getBuilding(const Value& bid, const Value& iid) const {
  auto mine = find(bid);
  if (!mine || mine->iid() != iid.num()) return {gErrDef::Err_BUILD_NOT_FOUND, {}};
  return {gErrDef::Err_None, *mine};
}

int allianceBuild::resourceOf(const Value& bid) { return gIDDef::FOOD + bid.integer() - kFirstBid; }

Table allianceBuild::dugBy(const MarchQueue& march) const {
  // Also for whoever has just left the alliance.
  const std::vector<Value> all = mines_.table.values();
  const auto at = std::ranges::find_if(
      all, [&](const Value& mine) { return mine["bid"] == march.to()["objId"]; });
  if (at == all.end() || AllianceMine(*at).status() != gAllianceBuildingStatus::COMPLETE) return {};
  const AllianceMine mine = *at;
  const double from = std::max(mine.finishTime(), march.statusStartTime());
  const double hours = std::max(0.0, serviceFunctions::systemTime() - from) / kHour;
  const int resource = resourceOf(mine.bid());
  const double num = std::floor(diggingSpeed(march, resource) * hours);
  return num > 0 ? Table::list({Table{{"id", resource}, {"num", num}}}) : Table();
}

void allianceBuild::advance(double seconds) {
  for (AllianceMine mine : mines_) {
    if (!mine.isPlaced()) continue;
    if (mine.status() == gAllianceBuildingStatus::BUILD) {
      mine.buildValue(mine.buildValue() + workersOf(mine).num * kWorkOfSoldier * seconds);
      const AllianceMine::Work work = mine.getBuildValueInfo();
      if (work.current >= work.total)
        setBuildingStatus(mine.bid(), gAllianceBuildingStatus::COMPLETE);
    } else if (mine.getRemainLifeTime() <= 0) {
      takeDown(mine);
    }
  }
}

void allianceBuild::tell(const AllianceMine& mine, const char* change) {
  announce("MESSAGE_ALLIANCE_BUILDING_CHANGE",
           {{"bid", mine.bid()}, {"id", mine.iid()}, {"notifyType", change}});
}

void allianceBuild::setBuildingStatus(const Value& bid, int status, std::optional<CityTile> tile) {
  auto mine = find(bid);
  if (!mine) return;
  if (status == gAllianceBuildingStatus::NONE) return takeDown(*mine);
  const double now = serviceFunctions::systemTime();
  if (!mine->isPlaced()) {
    const CityTile place = tile.value_or(kUsualTile);
    mine->table.set("pos", Table{{"x", place.x}, {"y", place.y}});
    mine->buildValue(0);
  }
  mine->status(status);
  if (status == gAllianceBuildingStatus::COMPLETE) {
    mine->buildValue(rulesOf(bid)["work"].num());
    mine->finishTime(now);
    mine->lifeEndTime(now + rulesOf(bid)["life"].num());
  }
  tell(*mine, status == gAllianceBuildingStatus::COMPLETE ? "complete" : "build");
  announce("MESSAGE_ALLIANCE_BUILD_INFOLIST_REFRESH");
}

void allianceBuild::takeDown(AllianceMine mine) {
  if (!mine.isPlaced()) return;
  const CityTile tile = mine.getPos();
  KingdomMapCell& map = module<KingdomMapCell>();
  std::vector<MarchQueue> workers;
  for (const Table::Entry& e : map.localQueueMgr.marches)
    if (MarchQueue march = e.value; march.isHeadingFor(tile.x, tile.y)) workers.push_back(march);
  for (const MarchQueue& march : workers) map.turnBack(march);
  mine.table.set("pos", {});
  mine.status(gAllianceBuildingStatus::NONE);
  tell(mine, "destroy");
  announce("MESSAGE_ALLIANCE_BUILD_INFOLIST_DEMOLISH",
           {{"data", Table{{"bid", mine.bid()}, {"iid", mine.iid()}}}});
}

// ---- requests

Request allianceBuild::placeBuilding(const Value& bid, CityTile tile) {
  return putOff("allianceBuild.placeBuilding", std::tie(bid, tile),
                [this](const Value& bid, CityTile tile) {
                  auto mine = find(bid);
                  if (!mine) return refuse(gErrDef::Err_BUILD_NOT_FOUND);
                  if (module<realmWorld>().own().minfo().rank() < gAllianceRank::R4 ||
                      mine->getBuildingStatus() != gAllianceBuildingStatus::FREE)
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  Table cost;
                  if (mine->getNeedBonus() > 0)
                    cost = Table::list({gIDDef::ALLIANCE_SCORE, mine->getNeedBonus()});
                  for (const Value& res : mine->getNeedBuildRes().values()) {
                    cost.push(res["itemid"]);
                    cost.push(res["count"]);
                  }
                  if (!module<allianceLargeRes>().payForBuilding(bid, cost))
                    return refuse(gErrDef::Err_RESOUCH_NOT_REACH);
                  setBuildingStatus(bid, gAllianceBuildingStatus::BUILD, tile);
                  answer();
                });
}

Request allianceBuild::demolishBuilding(const Value& bid, const Value& iid) {
  return putOff("allianceBuild.demolishBuilding", std::tie(bid, iid),
                [this](const Value& bid, const Value& iid) {
                  if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::SET_BUILDING))
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  const Found found = getBuilding(bid, iid);
                  if (found.err != gErrDef::Err_None || !found.building.isPlaced())
                    return refuse(gErrDef::Err_BUILD_NOT_FOUND);
                  takeDown(found.building);
                  answer();
                });
}
