#include "app/state/alliance/allianceMgr.h"

#include "app/common/device/coreHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/tellLoss.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceMgr);

static Request followMembers(const Request& order) {
  return tellLoss(order, "MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
}

static Member own() { return module<realmWorld>().own(); }

long long allianceMgr::getOwnAid() const { return own().minfo().aid(); }
bool allianceMgr::isLeader() const { return own().minfo().rank() == gAllianceRank::R6; }

std::optional<Alliance> allianceMgr::getAlliance(AllianceId aid) const {
  return module<realmWorld>().alliance(aid.isNothing() ? getOwnAid() : aid);
}

Value allianceMgr::getAllianceProperty(Key name, AllianceId aid) const {
  auto alliance = getAlliance(aid);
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
  auto add = [&](const Member& member, int rank) {
    std::string key = std::to_string(rank);
    if (!groups.has(key)) groups.set(key, Table());
    groups[key].table().push(member);
  };
  for (const Member& member : world.members(*alliance)) add(member, member.minfo().rank());
  if (alliance->property().aid() == getOwnAid())
    for (const Member& lord : world.lords())
      if (placeOfId(lord.curApplyList(), getOwnAid())) add(lord, gAllianceRank::R0);
  return groups;
}

std::optional<CityTile> allianceMgr::getLeaderPos() const {
  auto leader = module<realmWorld>().lord(getAllianceProperty("leader"));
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

Request allianceMgr::reqJoinAlliance(AllianceId aid) {
  return tellLoss(ask("allianceMgr.reqJoinAlliance", {aid})).then([this](const Answer& answer) {
    if (!answer.isLost || !hasJoinAlliance()) return;
    hideLoss();
    VornDSendMessage("MESSAGE_ALLIANCE_JOIN_FRESH");
  });
}

// Closes all screens when the player has left the alliance, even if the answer was lost.
static Request closeAllOnceLeft(const Request& leaving, MessageName left) {
  return tellLoss(leaving).then([left](const Answer& answer) {
    const bool isDone = answer.isLost ? !module<allianceMgr>().hasJoinAlliance() : answer.isDone();
    if (!isDone) return;
    hideLoss();
    if (answer.isLost) VornDSendMessage(left);
    Scheduler::main().after(0, [] {
      coreHooks().closeLoading();
      VornDRemoveAllPanelFromManager();
    });
  });
}

Request allianceMgr::reqQuitAlliance() {
  return closeAllOnceLeft(ask("allianceMgr.reqQuitAlliance"), "MESSAGE_ALLIANCE_QUIT_SUCCESS");
}

Request allianceMgr::reqDismissAlliance() {
  return closeAllOnceLeft(ask("allianceMgr.reqDismissAlliance"),
                          "MESSAGE_ALLIANCE_DISMISS_SUCCESS");
}

// ---- members

Request allianceMgr::reqAgreeApplication(PlayerId uid) {
  return followMembers(ask("allianceMgr.reqAgreeApplication", {uid}));
}

Request allianceMgr::reqRejectApplication(PlayerId uid) {
  return followMembers(ask("allianceMgr.reqRejectApplication", {uid}));
}

void allianceMgr::changeRank(PlayerId uid, int by) {
  followMembers(
      ask(by > 0 ? "allianceMgr.reqPromoteMember" : "allianceMgr.reqDemoteMember", {uid}));
}

Request allianceMgr::reqExpelMember(PlayerId uid) {
  return followMembers(ask("allianceMgr.reqExpelMember", {uid}));
}

Request allianceMgr::reqDemiseAlliance(PlayerId uid) {
  return followMembers(ask("allianceMgr.reqDemiseAlliance", {uid}));
}

Request allianceMgr::reqReplaceLeader(PlayerId uid) {
  return followMembers(ask("allianceMgr.reqReplaceLeader", {uid}));
}

// ---- posts

Request allianceMgr::reqOfficerApply(int officerType) {
  return followMembers(ask("allianceMgr.reqOfficerApply", {officerType}));
}

Request allianceMgr::reqOfficerWithdraw(int officerType) {
  return followMembers(ask("allianceMgr.reqOfficerWithdraw", {officerType}));
}

Request allianceMgr::reqOfficerAppoint(int officerType, PlayerId uid) {
  return followMembers(ask("allianceMgr.reqOfficerAppoint", {officerType, uid}));
}

Request allianceMgr::reqOfficerRelieve(int officerType, PlayerId uid) {
  return followMembers(ask("allianceMgr.reqOfficerRelieve", {officerType, uid}));
}
