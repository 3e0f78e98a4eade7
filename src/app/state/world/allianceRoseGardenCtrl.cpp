#include "app/state/world/allianceRoseGardenCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/putOff.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

PLAYER_MODULE(allianceRoseGardenCtrl);

static const FeatureEntry<AllianceChange> allianceChange(
    {.founded = [] { module<allianceRoseGardenCtrl>().clear(); },
     .getOwned = [] { return module<allianceRoseGardenCtrl>().getOwned(); },
     .topic = "roseGarden"});
MODULE_OPERATION(allianceRoseGardenCtrl, getActityType);

using namespace gAllianceBuildingStatus;

namespace {

bool isOpen() {
  return module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::ROSE_GARDEN);
}

// The marches that build or pick there now.
std::vector<MarchQueue> workersOf(const RoseGarden& garden) {
  std::vector<MarchQueue> workers;
  if (!garden.iid()) return workers;
  const CityTile pos = garden.getPos();
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    if (MarchQueue march = e.value;
        march.queueType() == gMapMoveLineServerType::moveLineTypeRoseGarden && march.isWorking() &&
        march.isHeadingFor(pos.x, pos.y))
      workers.push_back(march);
  return workers;
}

double pickedBy(const MarchQueue& march) {
  return march.data()["buildSpeed"].num() *
         (serviceFunctions::systemTime() - march.statusStartTime());
}

}  // namespace

// ---- a garden

std::string RoseGarden::getBuildingIcon() const {
  return allianceRoseGardenltCtrl::getBuildingbuildIcon(
      module<allianceRoseGardenCtrl>().getActityType(), bid());
}
std::string RoseGarden::getBuildingName() const {
  return allianceRoseGardenltCtrl::getBuildingName(module<allianceRoseGardenCtrl>().getActityType(),
                                                   bid());
}
CityTile RoseGarden::getPos() const {
  return {table["pos"]["x"].integer(), table["pos"]["y"].integer()};
}
bool RoseGarden::isBuilding() const { return status() == BUILD; }
bool RoseGarden::isCompleted() const { return status() == COMPLETE; }

SiteProgress RoseGarden::getBuildValueInfo() const { return {built(), rules().points()}; }

SiteProgress RoseGarden::getPickValueInfo() const {
  const double total = rules().harvest();
  double all = picked();
  if (isCompleted())
    for (const MarchQueue& march : workersOf(*this)) all += pickedBy(march);
  return {std::min(all, total), total};
}

std::optional<double> RoseGarden::getBuildRemainTime() const {
  const double speed = allianceRoseGardenltCtrl::getBuildSpeed(getCurNumOfSoldier());
  if (!isBuilding() || speed <= 0) return {};
  return std::max(0.0, std::ceil((rules().points() - built()) / speed));
}

double RoseGarden::getRemainLifeTime() const {
  return std::max(0.0, endTime() - serviceFunctions::systemTime());
}

double RoseGarden::getCurNumOfSoldier() const {
  double soldiers = 0;
  for (const MarchQueue& march : workersOf(*this)) soldiers += march.totalNum();
  return soldiers;
}

bool RoseGarden::isCondEnough() const {
  return module<allianceRoseGardenCtrl>().getEarnedLevel(rules().buildClass()) >= getLevel() - 1;
}

// ---- all

allianceRoseGardenCtrl::allianceRoseGardenCtrl() : state_(realm("roseGarden")) {
  for (const RoseGarden& garden : getPlaced()) setBuildingStatus(garden, garden.status());
  timer_ = Scheduler::main().every(1, [this](double) { advance(); });
}

allianceRoseGardenCtrl::~allianceRoseGardenCtrl() { Scheduler::main().cancel(timer_); }

void allianceRoseGardenCtrl::setBuildingStatus(RoseGarden garden, int status) {
  const int onMap = status == BUILD ? gMapObjStateTypeDef::gMapObjStateTypeWorking
                                    : gMapObjStateTypeDef::gMapObjStateTypeFree;
  garden.status(status);
  garden.property(Table{{"pickReward", garden.rules().pickReward()},
                        {"buildInfo", Table{{"mapData", Table{{"status", onMap}}}}}});
}

void allianceRoseGardenCtrl::clear() {
  for (const Value& garden : getPlaced().table.values()) remove(garden);
  state_.merge({{"seeds", 0}, {"earned", Table()}});
}

List<RoseGarden> allianceRoseGardenCtrl::getBuildList() const {
  List<RoseGarden> all;
  for (const auto& rules : allianceRoseGardenltCtrl::getGardens()) {
    RoseGarden garden = Table{{"bid", rules.bid()}};
    for (const RoseGarden& placed : getPlaced())
      if (placed.bid() == rules.bid()) garden = placed;
    if (!garden.iid()) garden.status(!isOpen() ? UNSET : garden.isCondEnough() ? FREE : LOCK);
    all.push(garden);
  }
  return all;
}

std::optional<RoseGarden> allianceRoseGardenCtrl::getBuilding(int bid, int level) const {
  for (const RoseGarden& garden : getBuildList())
    if (garden.bid() == bid && garden.getLevel() == level) return garden;
  return {};
}

std::optional<RoseGarden> allianceRoseGardenCtrl::getBuildingByIID(const Value& iid) const {
  for (const RoseGarden& garden : getPlaced())
    if (garden.iid() == iid.num()) return garden;
  return {};
}

Table allianceRoseGardenCtrl::getBuildInfo(int bid) const {
  for (const RoseGarden& garden : getPlaced())
    if (garden.bid() == bid)
      return {{"bid", bid}, {"iid", garden.iid()}, {"pos", garden.table["pos"]}};
  return {};
}

bool allianceRoseGardenCtrl::checkSameClassBuild(int bid) const {
  const int buildClass = allianceRoseGardenltCtrl::getGarden(bid).buildClass();
  return std::ranges::any_of(getPlaced().table.values(), [&](const Value& placed) {
    return RoseGarden(placed).rules().buildClass() == buildClass;
  });
}

int allianceRoseGardenCtrl::getEarnedLevel(int buildClass) const {
  return state_["earned"].table().byId(buildClass).integer();
}

allianceRoseGardenCtrl::Room allianceRoseGardenCtrl::canBuildingMarch(const Value& iid) const {
  const auto garden = getBuildingByIID(iid);
  if (!garden) return {};
  const double room = std::max(0.0, garden->getMaxNumOfSoldier() - garden->getCurNumOfSoldier());
  return {room > 0, room};
}

// ---- how they go on

Request allianceRoseGardenCtrl::placeRoseGarden(int bid, CityTile tile) {
  return putOff(
      "allianceRoseGardenCtrl.placeRoseGarden", std::tie(bid, tile),
      [this](int bid, CityTile tile) {
        RoseGarden garden = Table{{"bid", bid}};
        const Table cost = garden.getCondition();
        if (!isOpen() ||
            !module<permissionCtrl>().hasPlayerPermission(gAPermission::BUILD_ROSE_GARDEN) ||
            cost.isEmpty() || !garden.isCondEnough() || checkSameClassBuild(bid) ||
            getRoseSeed() < cost[2].num())
          return refuse(gErrDef::Err_CONDITION_NOT_REACH);
        state_.set("seeds", getRoseSeed() - cost[2].num());
        const int iid = state_["lastIid"].integer(getPlaced().size()) + 1;
        state_.set("lastIid", iid);
        garden.iid(iid);
        garden.table.set("pos", Table{{"x", tile.x}, {"y", tile.y}});
        setBuildingStatus(garden, BUILD);
        getPlaced().push(garden);
        module<allianceLog>().add(gALogType::ROSE_GARDEN,
                                  {{"user", module<realmWorld>().own().uinfo().nickName()},
                                   {"level", garden.getLevel()},
                                   {"pos", garden.table["pos"]}});
        answer("MESSAGE_ALLIANCE_BUILDING_CHANGE",
               {{"bid", bid}, {"id", iid}, {"notifyType", "build"}});
      });
}

void allianceRoseGardenCtrl::advance() {
  const double now = serviceFunctions::systemTime();
  const double passed = advancedAt_ > 0 ? now - advancedAt_ : 0;
  advancedAt_ = now;
  const bool isNowOpen = isOpen();
  if (std::exchange(wasOpen_, isNowOpen) && !isNowOpen) {
    announce("MESSAGE_ALLIANCE_ROSE_GARDE_ACT_CLOSE");
    for (const Value& garden : getPlaced().table.values()) remove(garden);
  }
  // Most seconds change nothing, and take nothing from the heap.
  std::optional<RoseGarden> over;
  for (RoseGarden garden : getPlaced()) {
    if (garden.isCompleted() && garden.endTime() <= now) over = garden;
    if (!garden.isBuilding()) continue;
    garden.built(garden.built() +
                 allianceRoseGardenltCtrl::getBuildSpeed(garden.getCurNumOfSoldier()) * passed);
    if (garden.built() >= garden.rules().points()) complete(garden);
  }
  if (over) remove(*over);
}

// Who has built stays, and picks from now on.
void allianceRoseGardenCtrl::complete(RoseGarden garden) {
  const double now = serviceFunctions::systemTime();
  const int buildClass = garden.rules().buildClass();
  setBuildingStatus(garden, COMPLETE);
  garden.endTime(now + garden.rules().life());
  state_["earned"].table().setById(buildClass,
                                   std::max(getEarnedLevel(buildClass), garden.getLevel()));
  for (MarchQueue march : workersOf(garden)) march.statusStartTime(now);
  // Whoever looks at the garden sees its places as those of pickers.
  module<kingdomMapCtrl>().reqRoseGardenQueuesByIds(garden.getPos().x, garden.getPos().y,
                                                    garden.iid(), {});
  announce("MESSAGE_ALLIANCE_BUILDING_CHANGE",
           {{"bid", garden.bid()}, {"id", garden.iid()}, {"notifyType", "complete"}});
}

void allianceRoseGardenCtrl::remove(RoseGarden garden) {
  for (const MarchQueue& march : workersOf(garden)) module<KingdomMapCell>().turnBack(march);
  Table left;
  for (const Value& other : getPlaced().table.values())
    if (RoseGarden(other).iid() != garden.iid()) left.push(other);
  state_.set("gardens", left);
  announce("MESSAGE_ALLIANCE_ROSE_GARDEN_MAP_DEMOLISH", {{"data", Table{{"bid", garden.bid()}}}});
  announce("MESSAGE_ALLIANCE_BUILDING_CHANGE",
           {{"bid", garden.bid()}, {"id", garden.iid()}, {"notifyType", "destroy"}});
}

Table allianceRoseGardenCtrl::harvest(const MarchQueue& march) {
  auto garden = getBuildingByIID(march.to()["iid"]);
  if (!garden || !garden->isCompleted()) return {};
  const double picked = pickedBy(march);
  const Table reward = garden->rules().pickReward();
  garden->picked(garden->picked() + picked);
  const double count = std::floor(picked / std::max(1.0, reward[2].num()));
  return count < 1 ? Table() : Table::list({Table{{"id", reward[1]}, {"num", count}}});
}
