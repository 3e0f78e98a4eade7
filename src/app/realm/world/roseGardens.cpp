// The alliance's rose gardens: planted with seeds, grown and picked by marches, until their life or
// the event is over.

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceNews.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/callToPlace.h"
#include "app/realm/world/freeGround.h"
#include "app/realm/world/harvests.h"
#include "app/realm/world/marchEnd.h"
#include "app/realm/world/marches.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/base/recordWrites.h"
#include "app/state/player/ownUid.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/schedule/activityTimeRead.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

using namespace gAllianceBuildingStatus;

namespace {

Table state() { return records("roseGarden"); }
allianceRoseGardenCtrl& ctrl() { return module<allianceRoseGardenCtrl>(); }

// Returns the number of the current event; 0 while there is none. The number shows whether a new
// event has begun while the player was away or in another alliance.
int eventNow() {
  constexpr int kEvent = gActivityTimeActivityID::ROSE_GARDEN;
  return ctrl().isOpen() ? module<activityShowCtrl>().getOpenCountById(kEvent) : 0;
}

// Completes the gardens of a new game, whose file only tells how far each one is. Also corrects the
// reward of gardens in older saved games.
const FeatureEntry<RecordsBeginning> toldInShort({"roseGarden", [](Table state) {
                                                    if (!state.has("event"))
                                                      state.set("event", eventNow());
                                                    for (const RoseGarden& garden :
                                                         ctrl().getPlaced())
                                                      ctrl().setBuildingStatus(garden,
                                                                               garden.status());
                                                  }});

// Returns the seeds for an alliance's first garden of each kind. What is picked there pays for the
// next.
double firstSeeds() {
  double seeds = 0;
  for (const auto& rules : allianceRoseGardenltCtrl::getGardens())
    if (rules.level() == 1) seeds += rules.condition()[2].num();
  return seeds;
}

void tell(const RoseGarden& garden, const char* change) {
  push("MESSAGE_ALLIANCE_BUILDING_CHANGE",
       {{"bid", garden.bid()}, {"id", garden.iid()}, {"notifyType", change}});
}

void forget(const RoseGarden& garden) {
  Table left;
  for (const Value& other : ctrl().getPlaced().table.values())
    if (RoseGarden(other).iid() != garden.iid()) left.push(other);
  state().set("gardens", left);
  push("MESSAGE_ALLIANCE_ROSE_GARDEN_MAP_DEMOLISH", {{"data", Table{{"bid", garden.bid()}}}});
  tell(garden, "destroy");
}

// Soldiers who have built the garden stay, and pick from then on.
void complete(RoseGarden garden, double at) {
  const int buildClass = garden.rules().buildClass();
  ctrl().setBuildingStatus(garden, COMPLETE);
  garden.endTime(at + garden.rules().life());
  state()["earned"].table().setById(buildClass,
                                    std::max(ctrl().getEarnedLevel(buildClass), garden.getLevel()));
  for (MarchQueue march : garden.workers()) march.statusStartTime(at);
  tell(garden, "complete");
  callToPlace(gChatSysMsgType::rose_garden_build_complete, {{"level", garden.getLevel()}},
              garden.getPos());
}

// Counts how much the soldiers there have grown the garden until `time`.
void grow(RoseGarden garden, double time) {
  const double since = garden.countedTime() > 0 ? garden.countedTime() : time;
  if (time < since) return;
  garden.countedTime(time);
  const double speed = allianceRoseGardenltCtrl::getBuildSpeed(garden.getCurNumOfSoldier());
  if (speed <= 0) return;
  const double left = garden.rules().points() - garden.built();
  garden.built(garden.built() + speed * (time - since));
  if (speed * (time - since) >= left) complete(garden, since + left / speed);
}

void growAll(double time) {
  for (const RoseGarden& garden : ctrl().getPlaced())
    if (garden.isBuilding()) grow(garden, time);
}

// Returns when the garden's life ends, or when the last rose was picked, if that is earlier.
double endOf(const RoseGarden& garden, double now) {
  return std::min(garden.endTime(), garden.lastPickTime(now));
}

void remove(const RoseGarden& garden, double at) {
  if (garden.isCompleted()) at = std::min(at, endOf(garden, at));
  for (const MarchQueue& march : garden.workers())
    marches::turnBack(march, std::max(at, march.statusStartTime()));
  forget(garden);
}

// Returns when the event ended, even if that was while the player was away.
double endOfEvent() {
  constexpr int kEvent = gActivityTimeActivityID::ROSE_GARDEN;
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  const auto pause = schedule.getTimeInfoByID(kEvent);
  if (!pause) return serviceFunctions::systemTime();
  return pause->finishTime() - activityTimeRead::getDuration(kEvent, schedule.getStateByID(kEvent));
}

void removeAll() {
  const double end = endOfEvent();
  for (const Value& garden : ctrl().getPlaced().table.values()) remove(garden, end);
}

// Each event begins without gardens, and with enough seeds for the first ones.
void followEvent() {
  const int event = eventNow(), before = state()["event"].integer();
  if (event == before) return;
  state().set("event", event);
  if (before) {
    push("MESSAGE_ALLIANCE_ROSE_GARDE_ACT_CLOSE");
    removeAll();
  }
  if (event) state().set("seeds", std::max(ctrl().getRoseSeed(), firstSeeds()));
}

// Brings the gardens up to date before soldiers come or go, and removes those that are over, to
// make room for others. After a long absence, the next event may have begun.
const FeatureEntry<MarchSeason> season({[](double time) {
  growAll(time);
  followEvent();
  for (const Value& garden : ctrl().getPlaced().table.values())
    if (RoseGarden(garden).isCompleted() && endOf(garden, time) <= time) remove(garden, time);
}});

const FeatureEntry<Clockwork> growing({[](double before, double now) {
  marches::advance(now);
  growAll(now);
  followEvent();
  // Removes at most one garden a second, after the loop. To remove gardens inside the loop, the
  // list would have to be copied, which would allocate memory each second.
  std::optional<RoseGarden> over;
  for (const RoseGarden& garden : ctrl().getPlaced())
    if (garden.isCompleted() &&
        (garden.endTime() <= now ||
         (timesBetween(before, now, RoseGarden::kWatch) && endOf(garden, now) <= now)))
      over = garden;
  if (over) remove(*over, now);
}});

bool canPlant(const RoseGarden& garden) {
  const Table cost = garden.getCondition();
  return allianceRoseGardenCtrl::isOpen() && !cost.isEmpty() && garden.isCondEnough() &&
         !ctrl().checkSameClassBuild(garden.bid()) && ctrl().getRoseSeed() >= cost[2].num();
}

void plant(RoseGarden garden, CityTile tile, const Member& gardener) {
  Table state = ::state();
  const int iid = state["lastIid"].integer(ctrl().getPlaced().size()) + 1;
  state.merge({{"seeds", ctrl().getRoseSeed() - garden.getCondition()[2].num()}, {"lastIid", iid}});
  garden.iid(iid);
  garden.table.set("pos", Table{{"x", tile.x}, {"y", tile.y}});
  ctrl().setBuildingStatus(garden, BUILD);
  ctrl().getPlaced().push(garden);
  allianceNews::add(gALogType::ROSE_GARDEN, {{"user", gardener.uinfo().nickName()},
                                             {"level", garden.getLevel()},
                                             {"pos", garden.table["pos"]}});
  tellAllies(gardener.minfo().uid(), {{"chatSysMsgType", gChatSysMsgType::rose_garden_build_begin},
                                      {"text", "chat_mine_placed"},
                                      {"values", Table{{"name", gardener.uinfo().nickName()},
                                                       {"level", garden.getLevel()},
                                                       {"x", tile.x},
                                                       {"y", tile.y}}}});
  tell(garden, "build");
}

const Rule plantOne(allianceRoseGardenCtrl::place, [](SiteId bid, int x, int y) -> Answer {
  const RoseGarden garden = Table{{"bid", bid}};
  if (!mayOwn(gAPermission::BUILD_ROSE_GARDEN) || !canPlant(garden))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  plant(garden, {x, y}, ownMember());
  return {};
});

// If the player isn't allowed to plant, an officer does, even while the player is away.
const FeatureEntry<MarchSeason> officers({[](double time) {
  constexpr double kPause = 3600;
  constexpr int kSize = 2;
  if (std::fmod(time, kPause) != 0 || mayOwn(gAPermission::BUILD_ROSE_GARDEN)) return;
  const auto officer = anyOfficer();
  for (const auto& rules : allianceRoseGardenltCtrl::getGardens()) {
    const RoseGarden garden = Table{{"bid", rules.bid()}};
    if (!officer || !canPlant(garden)) continue;
    if (const auto tile = freeGround::nearPalace(kSize)) plant(garden, *tile, *officer);
  }
}});

// A new alliance has no gardens. Soldiers who pick for the former alliance keep picking.
const FeatureEntry<AllianceChange> founded(
    {.founded =
         [] {
           for (const Value& value : ctrl().getPlaced().table.values()) {
             const RoseGarden garden = value;
             marches::workUntil(garden.getPos(), garden.isCompleted()
                                                     ? garden.endTime()
                                                     : serviceFunctions::systemTime());
             forget(garden);
           }
           state().merge({{"seeds", firstSeeds()}, {"earned", Table()}});
         },
     .getOwned = [] { return state(); },
     .topic = "roseGarden"});

}  // namespace

Table pickRoses(const MarchQueue& march, double at) {
  auto garden = ctrl().getBuildingByIID(march.to()["iid"]);
  if (!garden || !garden->isCompleted() ||
      !march.isHeadingFor(garden->getPos().x, garden->getPos().y))
    return {};
  const double picked = RoseGarden::pickedBy(march, at);
  garden->picked(garden->picked() + picked);
  const auto rules = garden->rules();
  // The seeds belong to the alliance, no matter who picks, and pay for its next garden.
  playerGoods::gain(allianceRoseGardenltCtrl::getSeedID(),
                    std::floor(picked / std::max(1.0, rules.seed())));
  const Table reward = rules.pickReward();
  const double count = std::floor(picked / std::max(1.0, reward[2].num()));
  if (count < 1 || march.uid() != ownUid()) return {};
  return Table::list({Table{{"id", reward[1]}, {"num", count}}});
}
