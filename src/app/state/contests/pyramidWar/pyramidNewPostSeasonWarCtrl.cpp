#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/cheatGMCtrl.h"
#include "app/state/base/putOff.h"
#include "app/state/base/records.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/worldMapDefine.h"

PLAYER_MODULE(pyramidNewPostSeasonWarCtrl);

namespace {

using namespace ePyramidWarState;
namespace Own = ePyramidWarCsAState;

constexpr double kHour = 3600, kDay = 24 * kHour;
constexpr int kUsualArea = 3, kUsualCSTeam = 5;  // what the own alliance draws
constexpr double kShowEnemy = kHour / 2, kMatching = 20 * kHour;

// When each state begins, after signing up has.
struct Stage {
  int state;
  double begin;
};
constexpr Stage kCalendar[] = {
    {WAIT_OPEN, -7 * kDay},
    {APPLY_ING, 0},
    {DRAW_LOTS, 7 * kDay + kHour},
    {DOUBLE_LOST, 9 * kDay + 22 * kHour},
    {CS_DRAW_LOTS, 31 * kDay},
    {CHAMPIONSHIP, 34 * kDay + 21 * kHour},
    {END, 56 * kDay},
    {NOT_OPEN, 63 * kDay},
};

const Stage* stageOf(int state) { return std::ranges::find(kCalendar, state, &Stage::state); }
int stateAfter(int state) {
  const Stage* stage = stageOf(state);
  return stage + 1 >= std::end(kCalendar) ? WAIT_OPEN : stage[1].state;
}

// A season begins with a week.
double weekAfter(double time) { return serviceFunctions::getMondayZeroTime(time + 7 * kDay - 1); }

// Where an alliance stands on its way to a match, and until when.
struct Phase {
  int state;
  double end;
};
Phase phaseBefore(double match, double now) {
  if (now >= match - kShowEnemy) return {Own::SHOW_ENEMY, match};
  if (now >= match - kShowEnemy - kMatching) return {Own::MATCHING, match - kShowEnemy};
  return {Own::PREPARE, match - kShowEnemy - kMatching};
}

pyramidNewPostSeasonWarCtrl& war() { return module<pyramidNewPostSeasonWarCtrl>(); }

void letAllSignUp(const std::vector<std::string>&) { war().setProgress({{"isSignUp", true}}); }

const FeatureEntry<GmCommand> nextState({"/cyzbszt", [](const std::vector<std::string>&) {
                                           war().setState(
                                               stateAfter(war().getPostSeasonWarState()));
                                         }});
// Names the alliance's state that the sender sees.
const FeatureEntry<GmCommand> nextAllianceState(
    {"/cyzbslmzt", [](const std::vector<std::string>& words) {
       const int state = war().getMyAllianceState();
       if (words.empty() || words[0] == std::to_string(state))
         war().setAllianceState(state == Own::FINISH ? Own::NOT_OPEN : state + 1);
     }});
const FeatureEntry<GmCommand> match({"/cyzbspp", [](const std::vector<std::string>&) {
                                       war().setAllianceState(Own::SHOW_ENEMY);
                                     }});
const FeatureEntry<GmCommand> fight({"/cyzbszd", [](const std::vector<std::string>&) {
                                       war().setAllianceState(Own::RUNNING);
                                     }});
const FeatureEntry<GmCommand> nextRound({"/cyzbszdxyl", [](const std::vector<std::string>&) {
                                           war().setChampionshipRound(
                                               war().getCurChampionMatchRound() % 4 + 1,
                                               kShowEnemy);
                                         }});
const FeatureEntry<GmCommand> alliances({"/cyzbsjlm", &letAllSignUp});
const FeatureEntry<GmCommand> kingdoms({"/cyzbstjwg", &letAllSignUp});
// Names the winners of an area: the own alliance goes on when it is among them.
const FeatureEntry<GmCommand> winners(
    {"/cyzbssllm", [](const std::vector<std::string>& words) {
       const std::string own = std::to_string(module<allianceMgr>().getOwnAid());
       war().setProgress({{"isTop16", std::ranges::find(words, own) != words.end()}});
     }});

}  // namespace

// The season's progress is that of the player's first alliance, also when he has left it since.
pyramidNewPostSeasonWarCtrl::pyramidNewPostSeasonWarCtrl()
    : season_(records("pyramidPostSeason")),
      team_(as<long long>(module<realmWorld>().own().table["firstAid"])) {
  if (getPostSeasonWarState() == WAIT_OPEN)
    season_.set("beginTime", weekAfter(getCurSeasonBeginTime()));
  timer_ = Scheduler::main().every(1, [this](double) { tick(); });
}

pyramidNewPostSeasonWarCtrl::~pyramidNewPostSeasonWarCtrl() { Scheduler::main().cancel(timer_); }

// ---- the season

int pyramidNewPostSeasonWarCtrl::getPostSeasonWarState() const {
  return season_["state"].integer();
}
int pyramidNewPostSeasonWarCtrl::getCurSeasonNo() const { return season_["seasonNo"].integer(); }
double pyramidNewPostSeasonWarCtrl::getCurSeasonBeginTime() const {
  return season_["beginTime"].num();
}

bool pyramidNewPostSeasonWarCtrl::isPostSeasonOpenned() const {
  const int state = getPostSeasonWarState();
  return state >= APPLY_ING && state <= CHAMPIONSHIP;
}

Table pyramidNewPostSeasonWarCtrl::getPostSeasonWarStateTime() const {
  const Stage* stage = stageOf(getPostSeasonWarState());
  const double begin = getCurSeasonBeginTime();
  const bool isLast = stage + 1 == std::end(kCalendar);
  return {{"startTime", std::floor(begin + stage->begin)},
          {"endTime", std::floor(begin + (isLast ? stage->begin + 30 * kDay : stage[1].begin))}};
}

pyramidNewPostSeasonWarCtrl::Style pyramidNewPostSeasonWarCtrl::getPyramidPSStyleCode() const {
  const double now = serviceFunctions::systemTime();
  const double stateLeft =
      std::max(0.0, std::floor(getPostSeasonWarStateTime()["endTime"].num() - now));
  const double ownLeft = std::max(0.0, std::floor(season_["allianceStateEndTime"].num() - now));
  switch (getPostSeasonWarState()) {
    case DRAW_LOTS:
      return {isMyAllianceHasDrawLot() ? 22 : 21, stateLeft};
    case CS_DRAW_LOTS:
      return {isMyAllianceHasDrawCSLot() ? 24 : 23, stateLeft};
    case CHAMPIONSHIP:
      if (!isMyAlliance1Of16Teams()) return {25, {}};
      break;
    case DOUBLE_LOST:
      break;
    default:
      return {};
  }
  switch (getMyAllianceState()) {
    case Own::PREPARE:
    case Own::NOT_MATCH:
      return {27, {}};
    case Own::MATCHING:
      return {26, ownLeft};
    case Own::SHOW_ENEMY:
      return {28, ownLeft};
    case Own::RUNNING:
      return {29, ownLeft};
    default:
      return {25, {}};
  }
}

// ---- phases

void pyramidNewPostSeasonWarCtrl::setState(int state) {
  season_.set("beginTime",
              serviceFunctions::systemTime() - stageOf(state)->begin - (state == APPLY_ING) * kDay);
  // What it had to do until now is done, what it can do in this state isn't.
  const bool hasPlayed = state > APPLY_ING && state < END;
  team_ = module<allianceMgr>().getOwnAid();
  season_.set("progress", Table{{"isSignUp", hasPlayed}, {"isInShortlist", hasPlayed}});
  if (hasPlayed) setMembers(season_["usualMembers"].table());
  enterState(state);
}

void pyramidNewPostSeasonWarCtrl::enterState(int state) {
  Table own = state == WAIT_OPEN ? Table() : season_["progress"].table();
  if (state == WAIT_OPEN && getPostSeasonWarState() != WAIT_OPEN) {
    season_.set("seasonNo", getCurSeasonNo() + 1);
    season_.set("cheers", Table());
    season_.set("points", 0);
    const double now = serviceFunctions::systemTime();
    if (getCurSeasonBeginTime() <= now) season_.set("beginTime", weekAfter(now));
  }
  season_.set("state", state);
  season_.set("allianceState", Own::NOT_OPEN);
  const bool isIn = own["isSignUp"].isTrue();
  auto draw = [&](const char* name, int what) {
    if (!own.has(name)) own.set(name, what);
  };
  if (state <= APPLY_ING || state == END) setMembers({});
  if (state == DRAW_LOTS) own.set("isInShortlist", isIn);
  // Who hasn't drawn by then gets a place without it.
  if (isIn && state >= DOUBLE_LOST) draw("areaId", kUsualArea);
  if (isIn && state >= CS_DRAW_LOTS) own.set("isTop16", true);
  if (isIn && state == CHAMPIONSHIP) draw("csTeam", kUsualCSTeam);
  if (isIn)
    own.set("groupId", state >= CS_DRAW_LOTS  ? gPyramidWarGroupTeamClassify::HC_GROUP
                       : state == DOUBLE_LOST ? gPyramidWarGroupTeamClassify::B_GROUP
                                              : gPyramidWarGroupTeamClassify::NONE);
  season_.set("progress", own);
  if (isIn && (state == DOUBLE_LOST || state == CHAMPIONSHIP)) {
    const Phase phase = phaseBefore(nextMatch(), serviceFunctions::systemTime());
    season_.set("allianceState", phase.state);
    season_.set("allianceStateEndTime", phase.end);
  }
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE");
}

void pyramidNewPostSeasonWarCtrl::setAllianceState(int state) {
  const double seconds = state == Own::RUNNING      ? PYRAMIDWAR_ALLIANCE_BATTLE_TIME
                         : state == Own::SHOW_ENEMY ? kShowEnemy
                         : state == Own::MATCHING   ? kMatching
                                                    : 2 * kDay;
  season_.set("allianceState", state);
  season_.set("allianceStateEndTime", serviceFunctions::systemTime() + seconds);
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_STATE_CHANGE");
}

void pyramidNewPostSeasonWarCtrl::setProgress(const Table& progress) {
  Table own = isInTeam() ? season_["progress"].table() : Table();
  team_ = module<allianceMgr>().getOwnAid();
  own.merge(progress);
  season_.set("progress", own);
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_STATE_CHANGE");
}

void pyramidNewPostSeasonWarCtrl::setMembers(const Table& uids) {
  Table members;
  for (const Value& uid : uids.values()) members.set(uid.text(), true);
  season_.set("members", members);
  tellTeamChange();
}

double pyramidNewPostSeasonWarCtrl::nextMatch() const {
  const double now = serviceFunctions::systemTime();
  for (int match = 0; match < pyramidSchedule::kMatches; ++match)
    if (const double time = pyramidSchedule::timeOf(pyramidSchedule::Match(match)); time > now)
      return time;
  return now;
}

// Each state begins when the last one has ended, whenever that is noticed.
void pyramidNewPostSeasonWarCtrl::advanceAlliance() {
  const int state = getMyAllianceState();
  const double now = serviceFunctions::systemTime();
  if (state == Own::RUNNING) {
    setAllianceState(nextMatch() <= now ? Own::FINISH : Own::PREPARE);
    season_.set("allianceStateEndTime", nextMatch() - kMatching - kShowEnemy);
    return;
  }
  const double late = now - season_["allianceStateEndTime"].num();
  setAllianceState(state == Own::MATCHING     ? Own::SHOW_ENEMY
                   : state == Own::SHOW_ENEMY ? Own::RUNNING
                                              : Own::MATCHING);
  season_.set("allianceStateEndTime", season_["allianceStateEndTime"].num() - late);
}

void pyramidNewPostSeasonWarCtrl::tick() {
  const double now = serviceFunctions::systemTime();
  if (getPostSeasonWarStateTime()["endTime"].num() <= now)
    return enterState(stateAfter(getPostSeasonWarState()));
  auto isOver = [&] {
    const int own = getMyAllianceState();
    return own >= Own::PREPARE && own <= Own::RUNNING &&
           season_["allianceStateEndTime"].num() <= now;
  };
  while (isOver()) advanceAlliance();
}

// ---- the own alliance

bool pyramidNewPostSeasonWarCtrl::isInTeam() const {
  return team_ && team_ == module<allianceMgr>().getOwnAid();
}

int pyramidNewPostSeasonWarCtrl::getMyAllianceState() const {
  return isInTeam() ? season_["allianceState"].integer() : Own::NOT_OPEN;
}
bool pyramidNewPostSeasonWarCtrl::isAllianceStateDataEmpty() const {
  return !season_.has("allianceState");
}
bool pyramidNewPostSeasonWarCtrl::isMyAllianceSignUp() const {
  return progress("isSignUp").isTrue();
}
bool pyramidNewPostSeasonWarCtrl::isMyAllianceInShortlist() const {
  return progress("isInShortlist").isTrue();
}
bool pyramidNewPostSeasonWarCtrl::isMyAllianceHasDrawLot() const {
  return getMyAllianceLotAreaId() > 0;
}
int pyramidNewPostSeasonWarCtrl::getMyAllianceLotAreaId() const {
  return progress("areaId").integer(-1);
}
int pyramidNewPostSeasonWarCtrl::getMyAllianceLotGroupId() const {
  return progress("groupId").integer();
}
bool pyramidNewPostSeasonWarCtrl::isMyAlliance1Of16Teams() const {
  return progress("isTop16").isTrue();
}
bool pyramidNewPostSeasonWarCtrl::isMyAllianceHasDrawCSLot() const {
  return getMyAllianceCSLotTeam() > 0;
}
int pyramidNewPostSeasonWarCtrl::getMyAllianceCSLotTeam() const {
  return progress("csTeam").integer();
}
int pyramidNewPostSeasonWarCtrl::getMyPersonalIntegral() const {
  return season_["points"].integer();
}

bool pyramidNewPostSeasonWarCtrl::isMember(const Value& uid) const {
  return season_["members"].table().has(uid.text());
}
bool pyramidNewPostSeasonWarCtrl::isSelfAppointToBattle() const {
  return isInTeam() && isMember(ownUid());
}
Table pyramidNewPostSeasonWarCtrl::getHcOutMembers() const { return season_["members"].table(); }
bool pyramidNewPostSeasonWarCtrl::isTeamManagerOperatable() const {
  return getPostSeasonWarState() == APPLY_ING && isMyAllianceSignUp();
}

// ---- the team

void pyramidNewPostSeasonWarCtrl::tellTeamChange() {
  season_.set("isTeamKnown", false);
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_BATTLE_TEAM_INFO_DIRTY",
           {{"reqInfoRightNow", true}});
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcApply() {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcApply", [this] {
    const bool isAllowed = getPostSeasonWarState() == APPLY_ING && !isMyAllianceSignUp() &&
                           module<memberMgr>().istOfficer(ownUid());
    if (!isAllowed) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    setProgress({{"isSignUp", true}});
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_SIGN_UP");
  });
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcGetMyBattleTeam() {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcGetMyBattleTeam", [this] {
    Table data;
    const auto team = module<pyramidTeams>().find(module<allianceMgr>().getOwnAid());
    if (isSelfAppointToBattle() && team)
      data = {{"flag", team->flag},
              {"abbr", team->abbr},
              {"name", team->name},
              {"outMember", getHcOutMembers().count()},
              {"nAreaId", std::max(0, getMyAllianceLotAreaId())},
              {"nJoinRank", team->place},
              {"nGroupId", getMyAllianceLotGroupId()},
              {"bDrawArea", isMyAllianceHasDrawLot()},
              {"bDrawLots", isMyAllianceHasDrawCSLot()},
              {"nRound", getCurChampionMatchRound()}};
    season_.set("isTeamKnown", true);
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_BATTLE_TEAM_DATA_GOTTON", {{"myTeamData", data}});
  });
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcGetMyTeamDataIfDirty() {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcGetMyTeamDataIfDirty", [this] {
    if (!season_["isTeamKnown"].isTrue()) reqPwHcGetMyBattleTeam();
  });
}

std::string_view pyramidNewPostSeasonWarCtrl::appointmentRefusal(const Value& uid) const {
  const long long aid = module<allianceMgr>().getOwnAid();
  const auto member = module<realmWorld>().lord(uid);
  if (!member || !aid || member->minfo().aid() != aid) return gErrDef::Err_NOT_SAME_ALLIANCE;
  const bool isAllowed = isTeamManagerOperatable() && module<memberMgr>().istOfficer(ownUid()) &&
                         member->uinfo().cityLevel() >= APPOINT_MEM_CITYLV_MIN;
  return isAllowed ? gErrDef::Err_None : gErrDef::Err_CONDITION_NOT_REACH;
}

void pyramidNewPostSeasonWarCtrl::changeMember(const Value& uid, bool isSent) {
  season_["members"].table().set(uid.text(), isSent ? Value(true) : Value());
  const Value record = module<pyramidWarCtrl>().getMembers()[uid.text()];
  answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_APPOINT_STATE_CHANGE",
         {{"updatedData", Table{{uid.text(), record}}}});
  if (uid.num() == double(ownUid())) tellTeamChange();
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcAppoint(const Value& uid) {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcAppoint", std::tie(uid),
                [this](const Value& uid) {
                  const std::string_view refusal = appointmentRefusal(uid);
                  if (refusal != gErrDef::Err_None) return refuse(refusal);
                  if (isMember(uid) || getHcOutMembers().count() >= gPyramidWarCsMaxMemberCount)
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  changeMember(uid, true);
                });
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcDisappoint(const Value& uid) {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcDisappoint", std::tie(uid),
                [this](const Value& uid) {
                  const std::string_view refusal = appointmentRefusal(uid);
                  if (refusal != gErrDef::Err_None) return refuse(refusal);
                  if (!isMember(uid)) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  changeMember(uid, false);
                });
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcQuitTeam() {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcQuitTeam", [this] {
    const bool isAllowed = getPostSeasonWarState() == APPLY_ING && isSelfAppointToBattle();
    if (!isAllowed) {
      refuse(gErrDef::Err_CONDITION_NOT_REACH);
      return announce("MESSAGE_SERVER_PYRAMIDBATTLE_HC_QUIT_TEAM",
                      {{"err", gErrDef::Err_CONDITION_NOT_REACH}});
    }
    season_["members"].table().set(std::to_string(ownUid()), {});
    season_.set("isTeamKnown", false);
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_QUIT_TEAM");
  });
}

// ---- the battle

pyramidNewPostSeasonWarCtrl::OwnBattle pyramidNewPostSeasonWarCtrl::ownBattle() const {
  const long long own = module<allianceMgr>().getOwnAid();
  const long long drawn = (long long)season_["opponent"].num();
  if (getPostSeasonWarState() != CHAMPIONSHIP) return {drawn, own, 0, drawn};
  const std::vector<long long> teams = bracket(getCurChampionMatchRound());
  for (std::size_t i = 0; i + 1 < teams.size(); i += 2)
    if (teams[i] == own || teams[i + 1] == own)
      return {teams[i], teams[i + 1], int(i / 2) + 1, teams[i] == own ? teams[i + 1] : teams[i]};
  return {};
}

int pyramidNewPostSeasonWarCtrl::openBattle() const {
  const OwnBattle battle = ownBattle();
  return module<allianceWarCtrl>().openBattle(
      {.number = pyramidWarltCtrl::getPyramidPostSeasonBattleField(),
       .red = battle.red,
       .blue = battle.blue,
       .seconds = season_["allianceStateEndTime"].num() - serviceFunctions::systemTime(),
       .isPostSeason = true,
       .match = battle.match});
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcGetMatchTeamInfo() {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcGetMatchTeamInfo", [this] {
    const OwnBattle battle = ownBattle();
    const auto team = module<pyramidTeams>().find(battle.opponent);
    if (!team) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    const Fighters fighters = team->fighters(gPyramidWarCsMaxMemberCount);
    Table camps;
    if (getMyAllianceState() == Own::RUNNING)
      for (const Table::Entry& camp :
           module<allianceWarCtrl>().getWarData(openBattle()).warCampData()) {
        Table data = camp.value.table().copy();
        data.set("watchNum", season_["watchers"]);
        camps.set(camp.key, data);
      }
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_OPPO_DATA_GOTTON",
           {{"oppoData",
             Table{{"abbr", team->abbr},
                   {"name", team->name},
                   {"kname", team->kname},
                   {"flag", team->flag},
                   {"allianceColour", team->allianceColour},
                   {"outMemberPower", fighters.power},
                   {"outMemberCount", fighters.count},
                   {"nTimeslot", pyramidWarltCtrl::getPyramidPostSeasonBattleField()},
                   {"campType", battle.opponent == battle.red ? gAllianceWarCampType::red
                                                              : gAllianceWarCampType::blue},
                   {"campData", camps},
                   {"totalmem", gPyramidWarCsMaxMemberCount}}}});
  });
}

Request pyramidNewPostSeasonWarCtrl::reqPwHcEnterBattleGround() {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPwHcEnterBattleGround", [this] {
    const bool isAllowed = getMyAllianceState() == Own::RUNNING && isSelfAppointToBattle() &&
                           !worldMapDefine::isInWar();
    if (!isAllowed) {
      refuse(gErrDef::Err_CONDITION_NOT_REACH);
      return announce("MESSAGE_SERVER_PYRAMIDBATTLE_ENTERBATTLEFAIL");
    }
    module<allianceWarCtrl>().enter(openBattle());
    answer();
  });
}
