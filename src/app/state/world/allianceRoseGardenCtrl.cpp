/*
 * Derives the state of each rose garden from three sources: the `roseGarden` records, the rules
 * for its `bid`, and the marches now working on its tile. `workers` supplies those marches, on
 * which the soldier count, the building time and the roses picked so far all depend. The module
 * merges the placed gardens with the full list of rules and works out a phase for those not
 * placed.
 */
#include "app/state/world/allianceRoseGardenCtrl.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

PLAYER_MODULE(allianceRoseGardenCtrl);

MODULE_OPERATION(allianceRoseGardenCtrl, getActityType);

using namespace gAllianceBuildingStatus;

static Table state() { return records("roseGarden"); }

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

// A march is matched by its type, by being at work and by its target tile. A garden without an
// `iid` isn't on the map and has no workers.
std::vector<MarchQueue> RoseGarden::workers() const {
  std::vector<MarchQueue> found;
  if (!iid()) return found;
  const CityTile pos = getPos();
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    if (MarchQueue march = e.value;
        march.queueType() == gMapMoveLineServerType::moveLineTypeRoseGarden && march.isWorking() &&
        march.isHeadingFor(pos.x, pos.y))
      found.push_back(march);
  return found;
}

// Speed times the seconds since the march entered its present status: at a `buildSpeed` of 0.5,
// 120 seconds give 60. `until` is passed in so that a caller can measure several marches at the
// same moment.
double RoseGarden::pickedBy(const MarchQueue& march, double until) {
  return march.data()["buildSpeed"].num() * (until - march.statusStartTime());
}

SiteProgress RoseGarden::getBuildValueInfo() const { return {built(), rules().points()}; }

SiteProgress RoseGarden::getPickValueInfo() const {
  const double total = rules().harvest();
  // `picked` holds only what was taken home, so the marches still picking are added. Before
  // completion the same marches are building, and their time must not count as roses.
  double all = picked();
  if (isCompleted())
    for (const MarchQueue& march : workers())
      all += pickedBy(march, serviceFunctions::systemTime());
  return {std::min(all, total), total};
}

// Nothing means that nobody builds. 0 means that the points are reached while the garden is still
// in the BUILD phase.
std::optional<double> RoseGarden::getBuildRemainTime() const {
  const double speed = allianceRoseGardenltCtrl::getBuildSpeed(getCurNumOfSoldier());
  if (!isBuilding() || speed <= 0) return {};
  return std::max(0.0, std::ceil((rules().points() - built()) / speed));
}

// Takes the roses already home and those in the hands of the workers off the harvest, then divides
// the rest by the joint speed. With a harvest of 1000, 400 taken home and two marches holding 100
// each at speeds 2 and 3, the last 400 take 80 seconds. Without pickers the time is infinite, so
// it never wins the minimum in `getRemainLifeTime`.
double RoseGarden::lastPickTime(double now) const {
  double left = rules().harvest() - picked(), speed = 0;
  for (const MarchQueue& march : workers()) {
    left -= pickedBy(march, now);
    speed += march.data()["buildSpeed"].num();
  }
  return speed > 0 ? now + left / speed : std::numeric_limits<double>::infinity();
}

double RoseGarden::getRemainLifeTime() const {
  const double now = serviceFunctions::systemTime();
  // The realm notices an empty garden only at its next check, so the time is rounded up to a
  // multiple of `kWatch`: server time 125 becomes 180. Infinity stays infinite.
  double end = std::min(endTime(), std::ceil(lastPickTime(now) / kWatch) * kWatch);
  if (const auto event =
          module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::ROSE_GARDEN))
    end = std::min(end, event->finishTime());
  return std::max(0.0, end - now);
}

double RoseGarden::getCurNumOfSoldier() const {
  double soldiers = 0;
  for (const MarchQueue& march : workers()) soldiers += march.totalNum();
  return soldiers;
}

// A garden of level 1 needs an earned level of 0, so it is open to an alliance that has completed
// none.
bool RoseGarden::isCondEnough() const {
  return module<allianceRoseGardenCtrl>().getEarnedLevel(rules().buildClass()) >= getLevel() - 1;
}

// ---- all gardens

allianceRoseGardenCtrl::allianceRoseGardenCtrl() = default;

bool allianceRoseGardenCtrl::isOpen() {
  return module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::ROSE_GARDEN);
}
int allianceRoseGardenCtrl::getActityType() const { return state()["type"].integer(1); }
double allianceRoseGardenCtrl::getRoseSeed() const { return state()["seeds"].num(); }
List<RoseGarden> allianceRoseGardenCtrl::getPlaced() const { return state()["gardens"].table(); }

// The map knows only working and free here, so a status other than BUILD shows as free. `property`
// is replaced as a whole, which is why the pick reward is written again along with the map status.
void allianceRoseGardenCtrl::setBuildingStatus(RoseGarden garden, int status) {
  const int onMap = status == BUILD ? gMapObjStateTypeDef::gMapObjStateTypeWorking
                                    : gMapObjStateTypeDef::gMapObjStateTypeFree;
  garden.status(status);
  garden.property(Table{{"pickReward", garden.rules().pickReward()},
                        {"buildInfo", Table{{"mapData", Table{{"status", onMap}}}}}});
}

List<RoseGarden> allianceRoseGardenCtrl::getBuildList() const {
  List<RoseGarden> all;
  for (const auto& rules : allianceRoseGardenltCtrl::getGardens()) {
    // Starts from a record that holds nothing but the `bid`, and a placed garden with the same
    // `bid` takes its place.
    RoseGarden garden = Table{{"bid", rules.bid()}};
    for (const RoseGarden& placed : getPlaced())
      if (placed.bid() == rules.bid()) garden = placed;
    // A placed garden keeps its stored status. For the others a closed event comes first and gives
    // UNSET, even if the level condition is met.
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

std::optional<RoseGarden> allianceRoseGardenCtrl::getBuildingByIID(PlacedId iid) const {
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

// Compares classes and not ids, so a placed garden of another level of the same class counts as
// well.
bool allianceRoseGardenCtrl::checkSameClassBuild(int bid) const {
  const int buildClass = allianceRoseGardenltCtrl::getGarden(bid).buildClass();
  return std::ranges::any_of(getPlaced().table.values(), [&](const Value& placed) {
    return RoseGarden(placed).rules().buildClass() == buildClass;
  });
}

int allianceRoseGardenCtrl::getEarnedLevel(int buildClass) const {
  return state()["earned"].table().byId(buildClass).integer();
}

// An `iid` that isn't among the placed gardens gives the default, with no march allowed and no
// room.
allianceRoseGardenCtrl::Room allianceRoseGardenCtrl::canBuildingMarch(PlacedId iid) const {
  const auto garden = getBuildingByIID(iid);
  if (!garden) return {};
  // Subtracts only the soldiers at work there: a limit of 5000 with 4200 at work leaves 800. The
  // result never drops below 0.
  const double room = std::max(0.0, garden->getMaxNumOfSoldier() - garden->getCurNumOfSoldier());
  return {room > 0, room};
}

Request allianceRoseGardenCtrl::placeRoseGarden(SiteId bid, CityTile tile) {
  return place(bid, tile.x, tile.y);
}
