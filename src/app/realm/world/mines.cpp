// The alliance's mines: paid for, built by soldiers, dug in until they are gone.

#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/allianceWorks/warehouse.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceNews.h"
#include "app/realm/world/callToPlace.h"
#include "app/realm/world/freeGround.h"
#include "app/realm/world/marchEnd.h"
#include "app/realm/world/marches.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/world/allianceBuild.h"

using namespace gAllianceBuildingStatus;

namespace {

void takeDown(const AllianceMine& mine, double at) {
  marches::turnBackFrom(mine.getPos(), at);
  module<allianceBuild>().setBuildingStatus(mine.bid(), NONE);
  push("MESSAGE_ALLIANCE_BUILD_INFOLIST_DEMOLISH",
       {{"data", Table{{"bid", mine.bid()}, {"iid", mine.iid()}}}});
}

void complete(AllianceMine mine, double at) {
  const double now = serviceFunctions::systemTime();
  module<allianceBuild>().setBuildingStatus(mine.bid(), COMPLETE);
  mine.finishTime(at);
  mine.lifeEndTime(mine.lifeEndTime() - (now - at));
  callToPlace(gChatSysMsgType::res_complete, {{"superRes", mine.bid()}}, mine.getPos());
}

// Counts what the soldiers there have built until `time`.
void build(AllianceMine mine, double time) {
  const double since = mine.countedTime() > 0 ? mine.countedTime() : time;
  if (time < since) return;
  mine.countedTime(time);
  const double speed = mine.getCurNumOfSoldier() * AllianceMine::kWorkOfSoldier;
  const double left = mine.getBuildValueInfo().total - mine.buildValue();
  mine.buildValue(mine.buildValue() + speed * (time - since));
  if (speed > 0 && speed * (time - since) >= left) complete(mine, since + left / speed);
}

void buildAll(double time) {
  for (const AllianceMine& mine : module<allianceBuild>().getBuildingList())
    if (mine.isPlaced() && mine.status() == BUILD) build(mine, time);
}

void passTo(double time) {
  buildAll(time);
  for (const AllianceMine& mine : module<allianceBuild>().getBuildingList())
    if (mine.isPlaced() && mine.status() == COMPLETE && mine.lifeEndTime() <= time)
      takeDown(mine, mine.lifeEndTime());
}

// Brings the mines up to date before soldiers come or go.
const FeatureEntry<MarchSeason> season({&passTo});

// Members build and dig as time passes, even while the player is away.
const FeatureEntry<Clockwork> building({[](double, double now) {
  marches::advance(now);
  passTo(now);
}});

void log(int type, const Member& who, Table data) {
  data.set("user", who.uinfo().nickName());
  allianceNews::add(type, data);
}

void begin(const AllianceMine& mine, CityTile tile, const Member& founder) {
  module<allianceBuild>().setBuildingStatus(mine.bid(), BUILD, tile);
  log(gALogType::SET_BUILDING, founder,
      {{"bid", mine.bid()}, {"pos", Table{{"x", tile.x}, {"y", tile.y}}}});
  tellAllies(founder.minfo().uid(), {{"chatSysMsgType", gChatSysMsgType::res_placement},
                                     {"text", "chat_mine_placed"},
                                     {"values", Table{{"name", founder.uinfo().nickName()},
                                                      {"superRes", mine.bid()},
                                                      {"x", tile.x},
                                                      {"y", tile.y}}}});
}

bool mayPlace() { return ownMember().minfo().rank() >= gAllianceRank::R4; }

const Rule place(allianceBuild::place, [](SiteId bid, int x, int y) -> Answer {
  for (const AllianceMine& mine : module<allianceBuild>().getBuildingList()) {
    if (mine.bid() != bid) continue;
    if (!mayPlace() || mine.getBuildingStatus() != FREE)
      return refusal(gErrDef::Err_CONDITION_NOT_REACH);
    Table cost;
    if (mine.getNeedBonus() > 0) cost = Table::list({gIDDef::ALLIANCE_SCORE, mine.getNeedBonus()});
    for (const Value& res : mine.getNeedBuildRes().values()) {
      cost.push(res["itemid"]);
      cost.push(res["count"]);
    }
    if (!warehouse::payForBuilding(bid.integer(), cost))
      return refusal(gErrDef::Err_RESOUCH_NOT_REACH);
    begin(mine, {x, y}, ownMember());
    return {};
  }
  return refusal(gErrDef::Err_BUILD_NOT_FOUND);
});

const Rule demolish(allianceBuild::demolishBuilding, [](SiteId bid, PlacedId iid) -> Answer {
  if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::SET_BUILDING))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  const auto found = module<allianceBuild>().getBuilding(bid, iid);
  if (found.err != gErrDef::Err_None || !found.building.isPlaced())
    return refusal(gErrDef::Err_BUILD_NOT_FOUND);
  takeDown(found.building, serviceFunctions::systemTime());
  log(gALogType::DEMOLISH_BUILDING, ownMember(), {{"bid", bid}});
  return {};
});

// If the player isn't allowed to place mines, an officer does, so that there is always something to
// dig in.
const FeatureEntry<MarchSeason> officers({[](double time) {
  constexpr double kPause = 3600;
  constexpr int kSize = 2;
  if (std::fmod(time, kPause) != 0 || mayPlace()) return;
  const auto officer = anyOfficer();
  for (const AllianceMine& mine : module<allianceBuild>().getBuildingList()) {
    if (!officer || mine.getBuildingStatus() != FREE) continue;
    if (const auto tile = freeGround::nearPalace(kSize)) return begin(mine, *tile, *officer);
  }
}});

// A new alliance has no mines. Soldiers who dig for the former alliance keep digging.
const FeatureEntry<AllianceChange> change(
    {.founded =
         [] {
           for (const AllianceMine& mine : module<allianceBuild>().getBuildingList()) {
             if (!mine.isPlaced()) continue;
             marches::workUntil(mine.getPos(), mine.status() == COMPLETE
                                                   ? mine.lifeEndTime()
                                                   : serviceFunctions::systemTime());
             module<allianceBuild>().setBuildingStatus(mine.bid(), NONE);
           }
         },
     .getOwned = [] { return records("allianceMines")["mines"].table(); },
     .topic = "mines"});

}  // namespace
