#include "app/state/alliance/allianceMgr.h"

#include <algorithm>

#include "app/common/device/coreHooks.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceEstates.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/base/putOff.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"

PLAYER_MODULE(allianceMgr);

namespace {

constexpr double kFoundingPause = 86400;  // after an alliance was dissolved

Member own() { return module<realmWorld>().own(); }

// Whether the player may enter, and why not.
std::string_view refusalToJoin(const std::optional<Alliance>& alliance) {
  if (!alliance) return gErrDef::Err_ALLIANCE_NOT_FOUND_ALLIANCE;
  AllianceProperty property = alliance->property();
  PlayerInfo player = own().uinfo();
  if (own().minfo().aid() || property.isMigration()) return gErrDef::Err_CONDITION_NOT_REACH;
  if (alliance->getMemberCount() >= property.limitCount()) return gErrDef::Err_CONDITION_NOT_REACH;
  bool isGoodEnough =
      player.cityLevel() >= property.joinLevel() && player.totalFc() >= property.joinPower();
  if (!isGoodEnough && !alliance->hasInvitation(player.uid()))
    return gErrDef::Err_CONDITION_NOT_REACH;
  return gErrDef::Err_None;
}

// A leader holds no post besides.
void lead(const Member& member) {
  module<memberMgr>().relieve(member.minfo().uid());
  module<realmWorld>().setLeader(*module<allianceMgr>().getAlliance(), member);
}

std::optional<OfficerPost> post(int officerType) {
  for (const OfficerPost& post : module<memberMgr>().getOfficer())
    if (post.type() == officerType) return post;
  return {};
}

}  // namespace

// ---- the alliance

long long allianceMgr::getOwnAid() const { return own().minfo().aid(); }
bool allianceMgr::isLeader() const { return own().minfo().rank() == gAllianceRank::R6; }

std::optional<Alliance> allianceMgr::getAlliance(const Value& aid) const {
  return module<realmWorld>().alliance(aid.isNothing() ? Value(getOwnAid()) : aid);
}

Value allianceMgr::getAllianceProperty(Key name, const Value& aid) const {
  auto alliance = getAlliance(aid);
  return alliance ? alliance->getProperty(name) : Value();
}

double allianceMgr::getAllianceTotalBattle() const {
  return getAllianceProperty("totalBattle").num();
}

Table allianceMgr::getMemberList(const Value& aid) const {
  realmWorld& world = module<realmWorld>();
  Table groups;
  auto alliance = getAlliance(aid);
  if (!alliance) return groups;
  // The leader's place and the officers' posts are there, also while nobody has them.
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

void allianceMgr::tellMemberUpdate() {
  announce("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
}

// ---- founding, joining, leaving

Request allianceMgr::reqCreateAlliance(const std::string& name, const std::string& abbr,
                                       const std::string& slogan, int colourId, int flagId,
                                       int languageId) {
  return putOff(
      "allianceMgr.reqCreateAlliance", std::tie(name, abbr, slogan, colourId, flagId, languageId),
      [this](const std::string& name, const std::string& abbr, const std::string& slogan,
             int colourId, int flagId, int languageId) {
        allianceQuery& query = module<allianceQuery>();
        auto refuseWith = [&](std::string_view error) {
          answer("MESSAGE_ALLIANCE_CREATE_ERR_BACK", {{"err", error}});
        };
        // The form tells only what is wrong with its texts.
        auto refuseWhole = [&](std::string_view error) {
          refuse(error);
          announce("MESSAGE_ALLIANCE_CREATE_ERR_BACK", {{"err", error}});
        };
        if (hasJoinAlliance() ||
            own().minfo().dismissAllianceTime() > serviceFunctions::systemTime())
          return refuseWhole(gErrDef::Err_CONDITION_NOT_REACH);
        if (auto error = query.reqCheckAllianceName(name); error != gErrDef::Err_None)
          return refuseWith(error);
        if (auto error = query.reqCheckAllianceAbbr(abbr); error != gErrDef::Err_None)
          return refuseWith(error);
        bool isFree = playerCity().getCastleLv() >= CASTLE_LV6_LIMITED;
        if (!isFree && !playerGoods::pay(gIDDef::GOLD, gConstValue::ALLIANCE_CREATE_ALLIANCE_GOLD))
          return refuseWhole(gErrDef::Err_GOLD_NOT_REACH);

        module<realmWorld>().found(Table{{"name", name},
                                         {"abbr", abbr},
                                         {"manifesto", slogan},
                                         {"allianceColour", colourId},
                                         {"flag", flagId},
                                         {"language", languageId},
                                         {"sourceKid", module<lordInfoCtrl>().getMapSourceKid()},
                                         {"limitCount", gConstValue::ALLIANCE_INIT_MEMBER_LIMIT},
                                         {"recruitType", gARecruit::public_},
                                         {"giftLv", 1}},
                                   own());
        module<memberMgr>().readOfficers();
        module<allianceLog>().begin(own());
        module<permissionCtrl>().clear();
        for (const AllianceChange* change : FeatureEntry<AllianceChange>::all())
          if (change->founded) change->founded();
        answer("MESSAGE_ALLIACNE_CREATE_SUCCESS",
               {{"content", Table{{"data", Table{{"name", name}, {"aid", getOwnAid()}}}}}});
        tellMemberUpdate();
      });
}

Request allianceMgr::reqJoinAlliance(const Value& aid) {
  return putOff("allianceMgr.reqJoinAlliance", std::tie(aid), [this](const Value& aid) {
    auto alliance = getAlliance(aid);
    std::string_view error = refusalToJoin(alliance);
    bool isOpen = alliance && (alliance->property().recruitType() == gARecruit::public_ ||
                               alliance->hasInvitation(own().minfo().uid()));
    if (error == gErrDef::Err_None && !isOpen) error = gErrDef::Err_CONDITION_NOT_REACH;
    if (error != gErrDef::Err_None) return refuse(error);
    bool isFirst = own().isfirstjoin();
    module<realmWorld>().enter(own(), *alliance, gAllianceRank::R1);
    module<allianceEstates>().bringOut(getOwnAid());
    module<memberMgr>().readOfficers();
    module<allianceLog>().begin(own());
    if (isFirst) playerGoods::gain(gIDDef::GOLD, gConstValue::ALLIANCE_FIRST_JOIN_SEND_GOLD);
    answer("MESSAGE_ALLIANCE_JOIN_FRESH");
    tellMemberUpdate();
  });
}

Request allianceMgr::reqApplyJion(const Value& aid) {
  return putOff("allianceMgr.reqApplyJion", std::tie(aid), [this](const Value& aid) {
    std::string_view error = refusalToJoin(getAlliance(aid));
    if (error != gErrDef::Err_None) return refuse(error);
    if (!own().table["curApplyList"].isTable()) own().curApplyList(Table());
    if (!placeOfId(own().curApplyList(), aid)) own().curApplyList().push(aid);
    answer("MESSAGE_ALLIANCE_APPLY_FRESH", {{"aid", aid}});
    tellMemberUpdate();
  });
}

Request allianceMgr::reqCancelApplyJoin(const Value& aid) {
  return putOff("allianceMgr.reqCancelApplyJoin", std::tie(aid), [this](const Value& aid) {
    removeId(own().curApplyList(), aid);
    answer("MESSAGE_ALLIACNE_CANCEL_APPLY_JOIN", {{"aid", aid}});
  });
}

Request allianceMgr::reqQuitAlliance() {
  return putOff("allianceMgr.reqQuitAlliance", [this] {
    if (!hasJoinAlliance()) return refuse(gErrDef::Err_NO_JOIN_ALLIANCE);
    if (isLeader()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    module<allianceEstates>().keep(getOwnAid());
    module<realmWorld>().leave(own());
    leaveOwn();
    answer("MESSAGE_ALLIANCE_QUIT_SUCCESS");
  });
}

Request allianceMgr::reqDismissAlliance() {
  return putOff("allianceMgr.reqDismissAlliance", [this] {
    if (!isLeader()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    module<allianceEstates>().keep(getOwnAid());
    module<realmWorld>().dissolve(*getAlliance());
    own().minfo().dismissAllianceTime(serviceFunctions::systemTime() + kFoundingPause);
    leaveOwn();
    answer("MESSAGE_ALLIANCE_DISMISS_SUCCESS");
  });
}

// Nothing of the alliance stays, on the screen neither.
void allianceMgr::leaveOwn() {
  module<memberMgr>().clearOfficers();
  module<allianceLog>().clear();
  module<allianceRelationCtrl>().clear();
  module<allianceBWList>().clear();
  module<allianceHelp>().clear();
  module<allianceTreasureCtrl>().clear();
  for (const AllianceChange* change : FeatureEntry<AllianceChange>::all())
    if (change->left) change->left();
  Scheduler::main().after(0, [] {
    coreHooks().closeLoading();
    VornDRemoveAllPanelFromManager();
  });
}

// ---- members

std::optional<Member> allianceMgr::subordinate(const Value& uid) const {
  auto member = module<realmWorld>().lord(uid);
  if (!member || !hasJoinAlliance() || member->minfo().aid() != getOwnAid()) return {};
  if (member->minfo().rank() >= own().minfo().rank()) return {};
  return member;
}

Request allianceMgr::reqInviteJoin(const Value& uid) {
  return putOff("allianceMgr.reqInviteJoin", std::tie(uid), [this](const Value& uid) {
    auto lord = module<realmWorld>().lord(uid);
    if (!lord || lord->minfo().aid() || !hasJoinAlliance())
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    Alliance alliance = *getAlliance();
    if (!alliance.hasInvitation(uid)) alliance.invitelist().push(uid);
    answer();
  });
}

Request allianceMgr::reqNoticeInvite() {
  return putOff("allianceMgr.reqNoticeInvite", [this] {
    if (!playerGoods::pay(gIDDef::GOLD, gConstValue::ALLIANCE_NOTICEINVITEGOLD))
      return refuse(gErrDef::Err_GOLD_NOT_REACH);
    answer("MESSAGE_ALLIANCE_NOTICE_INVITE_SUCCESS");
  });
}

Request allianceMgr::reqAgreeApplication(const Value& uid) {
  return putOff("allianceMgr.reqAgreeApplication", std::tie(uid), [this](const Value& uid) {
    auto lord = module<realmWorld>().lord(uid);
    auto alliance = getAlliance();
    if (!lord || !alliance || !placeOfId(lord->curApplyList(), getOwnAid()) ||
        alliance->getMemberCount() >= alliance->property().limitCount() ||
        !module<permissionCtrl>().hasPlayerPermission(gAPermission::RECRUIT))
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    module<realmWorld>().enter(*lord, *alliance, gAllianceRank::R1);
    module<allianceLog>().add(
        gALogType::AGREE_APPLY_JOIN_ALLIANCE,
        {{"cuser", own().uinfo().nickName()}, {"uuser", lord->uinfo().nickName()}});
    answer("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
  });
}

Request allianceMgr::reqRejectApplication(const Value& uid) {
  return putOff("allianceMgr.reqRejectApplication", std::tie(uid), [this](const Value& uid) {
    if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::RECRUIT))
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    if (auto lord = module<realmWorld>().lord(uid)) removeId(lord->curApplyList(), getOwnAid());
    answer("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
  });
}

void allianceMgr::changeRank(const Value& uid, int by) {
  auto member = subordinate(uid);
  int rank = member ? member->minfo().rank() + by : 0;
  bool isAllowed = module<permissionCtrl>().hasPlayerPermission(
      by > 0 ? gAPermission::PROMOTE_MEMBER : gAPermission::DEMOTE_MEMBER);
  // Nobody is promoted to the officers' rank: it comes with a post.
  const int highest = std::min(own().minfo().rank(), gAllianceRank::R5) - 1;
  if (!member || !isAllowed || rank < gAllianceRank::R1 || rank > highest)
    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  member->minfo().rank(rank);
  answer("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
}

Request allianceMgr::reqExpelMember(const Value& uid) {
  return putOff("allianceMgr.reqExpelMember", std::tie(uid), [this](const Value& uid) {
    auto member = subordinate(uid);
    if (!member || !module<permissionCtrl>().hasPlayerPermission(gAPermission::EXPEL_MEMBER))
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    module<realmWorld>().leave(*member);
    module<memberMgr>().relieve(uid);
    module<allianceLog>().add(gALogType::QUIT_ALLIANCE, {{"user", member->uinfo().nickName()}});
    answer("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
  });
}

Request allianceMgr::reqDemiseAlliance(const Value& uid) {
  return putOff("allianceMgr.reqDemiseAlliance", std::tie(uid), [this](const Value& uid) {
    auto member = subordinate(uid);
    if (!member || !isLeader()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    lead(*member);
    answer("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
  });
}

Request allianceMgr::reqReplaceLeader(const Value& uid) {
  return putOff("allianceMgr.reqReplaceLeader", std::tie(uid), [this](const Value& uid) {
    auto leader = module<realmWorld>().lord(uid);
    if (!leader || !hasJoinAlliance() || getAllianceProperty("leader").num() != uid.num() ||
        leader->uinfo().online() <= gConstValue::ALLIANCE_LEADER_LOGOUT_DAY_TO_SECOND)
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    if (!playerGoods::pay(gIDDef::GOLD, gConstValue::ALLIANCE_REPLACE_LEADER_GOLD))
      return refuse(gErrDef::Err_GOLD_NOT_REACH);
    lead(own());
    answer("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
  });
}

Request allianceMgr::reqInviteMoveCity(const Value& uid, const Table& pos, int type) {
  return putOff("allianceMgr.reqInviteMoveCity", std::tie(uid, pos, type),
                [this](const Value& uid, const Table& pos, int type) {
                  if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::INVITE_MOVE_CITY))
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  answer();
                });
}

// ---- posts

Request allianceMgr::reqOfficerApply(int officerType) {
  return putOff("allianceMgr.reqOfficerApply", std::tie(officerType), [this](int officerType) {
    auto wanted = post(officerType);
    if (!wanted || !hasJoinAlliance()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    long long uid = own().minfo().uid();
    if (!placeOfId(wanted->applylist(), uid)) wanted->applylist().push(uid);
    answer("MESSAGE_ALLIACNE_MEMBER_UPDATE");
  });
}

Request allianceMgr::reqOfficerWithdraw(int officerType) {
  return putOff("allianceMgr.reqOfficerWithdraw", std::tie(officerType), [this](int officerType) {
    if (auto wanted = post(officerType)) removeId(wanted->applylist(), own().minfo().uid());
    answer("MESSAGE_ALLIACNE_MEMBER_UPDATE");
  });
}

Request allianceMgr::reqOfficerAppoint(int officerType, const Value& uid) {
  return putOff("allianceMgr.reqOfficerAppoint", std::tie(officerType, uid),
                [this](int officerType, const Value& uid) {
                  auto vacant = post(officerType);
                  auto member = module<realmWorld>().lord(uid);
                  if (!vacant || !member || member->minfo().aid() != getOwnAid() ||
                      !module<permissionCtrl>().hasPlayerPermission(gAPermission::APPOINT_OFFICER))
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  module<memberMgr>().relieve(uid);
                  vacant->officialuid(member->minfo().uid());
                  if (member->minfo().rank() < gAllianceRank::R5)
                    member->minfo().rank(gAllianceRank::R5);
                  answer("MESSAGE_ALLIANCE_OFFICER_APPOINT", {}, officerType);
                  tellMemberUpdate();
                });
}

Request allianceMgr::reqOfficerRelieve(int officerType, const Value& uid) {
  return putOff("allianceMgr.reqOfficerRelieve", std::tie(officerType, uid),
                [this](int officerType, const Value& uid) {
                  auto held = post(officerType);
                  if (!held || held->officialuid() != uid.num() ||
                      !module<permissionCtrl>().hasPlayerPermission(gAPermission::RELIEVE_OFFICER))
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  held->officialuid(0);
                  // The officers' rank comes and goes with a post: the member lists show nobody
                  // else of it.
                  auto member = module<realmWorld>().lord(uid);
                  if (member && member->minfo().rank() == gAllianceRank::R5)
                    member->minfo().rank(gAllianceRank::R4);
                  answer("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
                });
}
