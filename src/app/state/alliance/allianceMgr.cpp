/*
 * Looks up alliances and their members in realmWorld and keeps no copy here, so an answer reflects
 * the realm at the time of the call. A lookup without an id falls back to the player's own
 * alliance. Quitting and dismissing share one path, which waits for the answer and then closes the
 * screens.
 */
#include "app/state/alliance/allianceMgr.h"

#include "app/common/device/coreHooks.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceMgr);

static Member own() { return module<realmWorld>().own(); }

long long allianceMgr::getOwnAid() const { return own().minfo().aid(); }
bool allianceMgr::isLeader() const { return own().minfo().rank() == gAllianceRank::R6; }

std::optional<Alliance> allianceMgr::getAlliance(AllianceId aid) const {
  return module<realmWorld>().alliance(aid.isNothing() ? getOwnAid() : aid);
}

Value allianceMgr::getAllianceProperty(Key name, AllianceId aid) const {
  auto alliance = getAlliance(aid);
  // An unknown alliance gives an empty Value, so callers needn't check for the alliance first.
  return alliance ? alliance->getProperty(name) : Value();
}

double allianceMgr::getAllianceTotalBattle() const {
  return getAllianceProperty("totalBattle").num();
}

Table allianceMgr::getMemberList(AllianceId aid) const {
  realmWorld& world = module<realmWorld>();
  Table groups;
  auto alliance = getAlliance(aid);
  if (!alliance) return groups;
  // The groups of the leader and the officers exist even when they are empty.
  for (const char* rank : {"6", "5"}) groups.set(rank, Table());
  // Creates the group of a rank when its first member turns up, so ranks 1 to 4 are missing from
  // the result while nobody holds them.
  auto add = [&](const Member& member, int rank) {
    std::string key = std::to_string(rank);
    if (!groups.has(key)) groups.set(key, Table());
    groups[key].table().push(member);
  };
  for (const Member& member : world.members(*alliance)) add(member, member.minfo().rank());
  // Applicants aren't members yet, so they are found by searching the realm's lords for the
  // alliance's id in their own lists of applications. Group "0" exists only if there is at least
  // one.
  if (alliance->property().aid() == getOwnAid())
    for (const Member& lord : world.lords())
      if (placeOfId(lord.curApplyList(), getOwnAid())) add(lord, gAllianceRank::R0);
  return groups;
}

std::optional<CityTile> allianceMgr::getLeaderPos() const {
  auto leader = module<realmWorld>().lord(getAllianceProperty("leader"));
  // Also the way out when the player has no alliance, since the property "leader" is then empty.
  if (!leader) return {};
  Table player = leader->uinfo().table;
  return CityTile{player["x"].integer(), player["y"].integer()};
}

Table allianceMgr::getTerritoryData() const {
  return module<allianceTerritoryAPI>().getPlacedBuildings();
}

int allianceMgr::getAllianceBattlePeopleCount() const {
  return gConstValue::ALLIANCE_ARMY_PEOPLE_COUNT;
}

// ---- founding, joining, leaving

static Request closeAllOnceLeft(const Request& leaving) {
  return leaving.then([](const Answer& answer) {
    // After a refusal the player is still a member, so the screens stay open.
    if (!answer.isDone()) return;
    // Scheduled instead of called directly, so that the panels don't disappear while the answer is
    // still being handled.
    Scheduler::main().after(0, [] {
      coreHooks().closeLoading();
      VornDRemoveAllPanelFromManager();
    });
  });
}

Request allianceMgr::reqQuitAlliance() { return closeAllOnceLeft(quit()); }
Request allianceMgr::reqDismissAlliance() { return closeAllOnceLeft(dismiss()); }
