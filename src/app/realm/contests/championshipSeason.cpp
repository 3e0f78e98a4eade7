// The post-season of the pyramid war from week to week, and the progress of the player's alliance:
// signing up, its team, and its draws.
#include <algorithm>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/contests/championship.h"
#include "app/realm/contests/pyramidAppointments.h"
#include "app/realm/contests/pyramidSeason.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/cheatGMCtrl.h"
#include "app/state/base/passedEnds.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

using namespace ePyramidWarState;
namespace Own = ePyramidWarCsAState;

constexpr double kHour = 3600, kDay = 24 * kHour;
constexpr int kOwnPosition = 5;  // the player's alliance always draws this place in the bracket
constexpr double kShowEnemy = kHour / 2, kMatching = 20 * kHour;
// The next regular round begins this long before the sign-up ends. The team is completed by then,
// so that officers who line up the regular teams see who fights in the championship.
constexpr double kTeamsStand = kHour;

const pyramidNewPostSeasonWarCtrl& war() { return module<pyramidNewPostSeasonWarCtrl>(); }
Table season() { return records("pyramidPostSeason"); }
// The progress of the player's alliance.
PostSeasonProgress progress() { return season()["progress"]; }
double now() { return serviceFunctions::systemTime(); }

void tellTeamChange() {
  season().set("teamVersion", season()["teamVersion"].num() + 1);
  push("MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_BATTLE_TEAM_INFO_DIRTY", {{"reqInfoRightNow", true}});
}

void setMembers(const Table& uids) {
  Table members;
  for (const Value& uid : uids.values()) members.set(uid.text(), true);
  season().set("members", members);
  tellTeamChange();
}

// Adds a member to the team or removes them. Once a member has left the team or was dismissed from
// it, other officers don't add them again.
void setMember(PlayerId uid, bool isSent) {
  season()["members"].table().set(uid.text(), isSent ? Value(true) : Value());
  Table gone = season()["dismissed"].table();
  gone.set(uid.text(), isSent ? Value() : Value(true));
  season().set("dismissed", gone);
}

// Fills the team as other officers would, with the player and the strongest members. Leaves a few
// places free, because members who are sent can't fight in the regular season meanwhile.
void fillTeam() {
  constexpr int kUsual = gPyramidWarCsMaxMemberCount - 4;
  const auto alliance = module<realmWorld>().alliance(war().team());
  std::vector<Member> members =
      alliance ? module<realmWorld>().members(*alliance) : std::vector<Member>();
  std::ranges::stable_sort(members, std::ranges::greater(), [](const Member& member) {
    return std::pair(member.minfo().uid() == ownUid(), member.uinfo().totalFc());
  });
  Table team = season()["members"].table().copy();
  for (const Member& member : members) {
    const std::string uid = std::to_string(member.minfo().uid());
    if (team.count() < kUsual && member.uinfo().cityLevel() >= APPOINT_MEM_CITYLV_MIN &&
        !season()["dismissed"].table().has(uid))
      team.set(uid, true);
  }
  season().set("members", team);
  tellTeamChange();
}

// Remembers the fighters for the Hall of Fame, because they may be released before the season ends.
void noteFighters() {
  Table fighters;
  for (const Table::Entry& member : season()["members"].table()) fighters.push(member.key);
  season().set("fighters", fighters);
}

// ---- the player's alliance and its matches

void tellOwnChange() { push("MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_STATE_CHANGE"); }

// Returns when the player's alliance plays. In the areas, there is one match for all alliances, and
// then those of its group; in the championship, one for each round that it has reached.
std::vector<double> ownMatches() {
  using namespace pyramidSchedule;
  if (war().getPostSeasonWarState() != CHAMPIONSHIP) {
    std::vector<double> matches = matchTimes(progress().groupId());
    matches.insert(matches.begin(), timeOf(subMatch3_1));
    return matches;
  }
  std::vector<double> matches;
  for (int round = 1; round <= war().getCurChampionMatchRound(); ++round) {
    const std::vector<long long> left = war().bracket(round);
    if (std::ranges::find(left, war().team()) != left.end())
      matches.push_back(war().matchTime(round));
  }
  return matches;
}

// In the areas, a winner moves up a group and a loser moves down one. An alliance that has lost
// twice is out, and its fighters are free for the regular season.
void settleOwnMatches(double now) {
  using namespace gPyramidWarGroupTeamClassify;
  constexpr int kDefeats = 2;
  if (war().getPostSeasonWarState() != DOUBLE_LOST) return;
  const double end = std::min(now, pyramidSchedule::timesOf(DOUBLE_LOST).end);
  PostSeasonProgress own = progress();
  while (own.isInShortlist()) {
    const std::vector<double> matches = ownMatches();
    const auto next =
        std::ranges::find_if(matches, [&](double match) { return match > own.settledMatch(); });
    if (next == matches.end() || *next + PYRAMIDWAR_ALLIANCE_BATTLE_TIME > end) return;
    const bool isWin = hasWonOwnMatch(*next);
    const int group = own.groupId(), defeats = own.defeats() + !isWin;
    own.table.merge(
        {{"settledMatch", *next},
         {"matches", own.matches() + 1},
         {"defeats", defeats},
         {"isInShortlist", defeats < kDefeats},
         {"groupId", group == NONE ? isWin ? B_GROUP : C_GROUP
                                   : std::clamp(isWin ? group - 1 : group + 1, A_GROUP, C_GROUP)}});
    if (own.isInShortlist()) continue;
    // Advances the regular season first, because its battles until the end of this match take place
    // without the team.
    followRegularSeason(*next + PYRAMIDWAR_ALLIANCE_BATTLE_TIME);
    setMembers({});
  }
}

struct Phase {
  int state;
  double end;
};
Phase phaseAt(double now) {
  // In the championship, the bracket already determines the next opponent.
  const bool isDrawn = war().getPostSeasonWarState() == CHAMPIONSHIP;
  for (double match : ownMatches()) {
    const double end = match + PYRAMIDWAR_ALLIANCE_BATTLE_TIME;
    if (now >= end) continue;
    if (now >= match) return {Own::RUNNING, end};
    if (isDrawn || now >= match - kShowEnemy) return {Own::SHOW_ENEMY, match};
    const double drawn = match - kShowEnemy;
    return now >= drawn - kMatching ? Phase{Own::MATCHING, drawn}
                                    : Phase{Own::PREPARE, drawn - kMatching};
  }
  return {Own::FINISH, 0};
}

void setPhase(const Phase& phase) {
  season().merge({{"allianceState", phase.state}, {"allianceStateEndTime", phase.end}});
}

// Sets the phase of the player's alliance that applies now, whatever it was before.
void followOwn() {
  const int state = war().getPostSeasonWarState();
  const bool isPlaying =
      progress().isInShortlist() && (state == DOUBLE_LOST || state == CHAMPIONSHIP);
  setPhase(isPlaying ? phaseAt(now()) : Phase{Own::NOT_OPEN, 0});
}

// ---- the season

// Lets the player's current alliance take part from now on. If another alliance took part before,
// the current one starts without progress or fighters.
void playForOwn() {
  const long long own = module<allianceMgr>().getOwnAid();
  const bool isSame = own == war().team();
  season().set("aid", own);
  if (isSame) return;
  season().set("progress", Table());
  setMembers({});
}

void setProgress(const Table& more) {
  playForOwn();
  progress().table.merge(more);
  tellOwnChange();
}

// If nobody has signed the player's alliance up by now, another officer does. An alliance that the
// player has left still takes part if it is strong enough.
void completeTeam() {
  if (!war().isMyAllianceSignUp() && !war().isShortlisted(war().team()) && otherOfficer())
    setProgress({{"isSignUp", true}});
  PostSeasonProgress own = progress();
  if (own.isTeamComplete() || !war().isShortlisted(war().team())) return;
  own.isTeamComplete(true);
  fillTeam();
}

// Returns the area that the player's alliance draws. All others have drawn before, so only this
// place is left.
int ownArea() { return war().areaOf(war().joinRank(war().team())); }

void tellChange() { push("MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE"); }

void beginSeason(double time) {
  season().merge(
      {{"seasonNo", war().getCurSeasonNo() + 1}, {"cheers", Table()}, {"dismissed", Table()}});
  if (war().getCurSeasonBeginTime() <= time)
    season().set("beginTime", pyramidWarltCtrl::weekFrom(time));
}

// Keeps the ranking of the alliances from the end of the sign-up until the season ends, because the
// areas and the bracket depend on it.
void rankTeams(int state) {
  const bool isKept = state >= DRAW_LOTS && state <= END;
  season().set("ranking", isKept ? Table::listOf(module<pyramidTeams>().strongest()) : Table());
}

void enter(int state, double time) {
  using namespace gPyramidWarGroupTeamClassify;
  if (state == WAIT_OPEN && war().getPostSeasonWarState() != WAIT_OPEN) beginSeason(time);
  season().set("state", state);
  if (state <= DRAW_LOTS) rankTeams(state);
  if (state == APPLY_ING) season().set("points", 0);
  if (state == DRAW_LOTS) completeTeam();
  PostSeasonProgress own = state == WAIT_OPEN ? PostSeasonProgress() : progress();
  season().set("progress", own);
  if (state == DRAW_LOTS) own.isInShortlist(war().isShortlisted(war().team()));
  const bool isIn = own.isInShortlist();
  auto draw = [&](const char* name, int what) {
    if (!own.table.has(name)) own.table.set(name, what);
  };
  if (state <= APPLY_ING || state == END || (state == DRAW_LOTS && !isIn)) setMembers({});
  // An alliance that hasn't drawn by now gets a place without a draw.
  if (isIn && state >= DOUBLE_LOST) draw("areaId", ownArea());
  if (isIn && state >= CS_DRAW_LOTS) own.isTop16(true);
  if (isIn && state == CHAMPIONSHIP) draw("csTeam", kOwnPosition);
  if (state == CHAMPIONSHIP) noteFighters();
  if (isIn) own.groupId(state >= CS_DRAW_LOTS ? HC_GROUP : NONE);
  season().set("progress", own);
}

// ---- phases that samples, tests and developers set

void setState(int state) {
  // Moves the start of the season so that the state has just begun.
  const double begin = pyramidSchedule::timesOf(state).start + (state == APPLY_ING) * kDay;
  season().set("beginTime", war().getCurSeasonBeginTime() + now() - begin);
  // Everything that was due before this state counts as done; what is possible in this state
  // doesn't.
  const bool hasPlayed = state > APPLY_ING && state < END;
  playForOwn();
  season().set("progress", Table{{"isSignUp", hasPlayed}, {"isInShortlist", hasPlayed}});
  if (hasPlayed) fillTeam();
  rankTeams(state);
  enter(state, now());
  followOwn();
  tellChange();
}

void setAllianceState(int state) {
  const double seconds = state == Own::RUNNING      ? PYRAMIDWAR_ALLIANCE_BATTLE_TIME
                         : state == Own::SHOW_ENEMY ? kShowEnemy
                         : state == Own::MATCHING   ? kMatching
                                                    : 2 * kDay;
  setPhase({state, now() + seconds});
  tellOwnChange();
}

void setChampionshipRound(int round, double secondsToBegin) {
  if (war().getPostSeasonWarState() != CHAMPIONSHIP) setState(CHAMPIONSHIP);
  season().set("beginTime",
               war().getCurSeasonBeginTime() + now() + secondsToBegin - war().matchTime(round));
  followOwn();
  openMatches(now());
  push("MESSAGE_SERVER_PYRAMIDBATTLE_HC_KO_MATCH_DATA_GOTTON");
}

const Rule moveState(pyramidNewPostSeasonWarCtrl::setState, [](int state) {
  setState(state);
  return Answer();
});
const Rule moveOwnState(pyramidNewPostSeasonWarCtrl::setAllianceState, [](int state) {
  setAllianceState(state);
  return Answer();
});
const Rule moveProgress(pyramidNewPostSeasonWarCtrl::setProgress, [](const Table& progress) {
  setProgress(progress);
  return Answer();
});
const Rule moveMembers(pyramidNewPostSeasonWarCtrl::setMembers, [](const Table& uids) {
  setMembers(uids);
  return Answer();
});
const Rule moveRound(pyramidNewPostSeasonWarCtrl::setChampionshipRound,
                     [](int round, double secondsToBegin) {
                       setChampionshipRound(round, secondsToBegin);
                       return Answer();
                     });

void letAllSignUp(const std::vector<std::string>&) { setProgress({{"isSignUp", true}}); }

const FeatureEntry<GmCommand> nextState({"/cyzbszt", [](const std::vector<std::string>&) {
                                           setState(pyramidSchedule::stateAfter(
                                               war().getPostSeasonWarState()));
                                         }});
// The argument is the alliance's state that the sender sees. The command is ignored if the state
// has changed.
const FeatureEntry<GmCommand> nextAllianceState(
    {"/cyzbslmzt", [](const std::vector<std::string>& words) {
       const int state = war().getMyAllianceState();
       if (words.empty() || words[0] == std::to_string(state))
         setAllianceState(state == Own::FINISH ? Own::NOT_OPEN : state + 1);
     }});
const FeatureEntry<GmCommand> match({"/cyzbspp", [](const std::vector<std::string>&) {
                                       setAllianceState(Own::SHOW_ENEMY);
                                     }});
const FeatureEntry<GmCommand> fight({"/cyzbszd", [](const std::vector<std::string>&) {
                                       setAllianceState(Own::RUNNING);
                                     }});
const FeatureEntry<GmCommand> nextRound({"/cyzbszdxyl", [](const std::vector<std::string>&) {
                                           setChampionshipRound(
                                               war().getCurChampionMatchRound() % 4 + 1,
                                               kShowEnemy);
                                         }});
const FeatureEntry<GmCommand> alliances({"/cyzbsjlm", &letAllSignUp});
const FeatureEntry<GmCommand> kingdoms({"/cyzbstjwg", &letAllSignUp});
// The arguments are the winners of an area. The player's alliance advances if it is among them.
const FeatureEntry<GmCommand> winners(
    {"/cyzbssllm", [](const std::vector<std::string>& words) {
       const std::string own = std::to_string(module<allianceMgr>().getOwnAid());
       setProgress({{"isTop16", std::ranges::find(words, own) != words.end()}});
     }});

// ---- signing up, and the draws

const Rule signUp(pyramidNewPostSeasonWarCtrl::reqPwHcApply, []() -> Answer {
  if (war().getPostSeasonWarState() != APPLY_ING || war().isMyAllianceSignUp() ||
      !pyramidClientModule::isMeOfficer())
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  setProgress({{"isSignUp", true}});
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_SIGN_UP"};
});

const Rule drawArea(pyramidNewPostSeasonWarCtrl::reqPwHcGroupDrowLots, []() -> Answer {
  if (war().getPostSeasonWarState() != DRAW_LOTS || !war().isMyAllianceInShortlist() ||
      war().isMyAllianceHasDrawLot() || !pyramidClientModule::isMeOfficer())
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  setProgress({{"areaId", ownArea()}});
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_GROUP_DROW_LOTS"};
});

const Rule drawPosition(pyramidNewPostSeasonWarCtrl::reqPwHcPosDrawLots, []() -> Answer {
  if (war().getPostSeasonWarState() != CS_DRAW_LOTS || !war().isMyAlliance1Of16Teams() ||
      war().isMyAllianceHasDrawCSLot() || !pyramidClientModule::isMeOfficer())
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  setProgress({{"csTeam", kOwnPosition}});
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_POS_DROW_LOTS"};
});

// ---- the team

const Rule lookTeam(pyramidNewPostSeasonWarCtrl::lookAtTeam, []() -> Answer {
  Table data;
  const auto alliance = module<realmWorld>().alliance(war().team());
  if (war().isSelfAppointToBattle() && alliance)
    data = {{"flag", alliance->property().flag()},
            {"abbr", alliance->property().abbr()},
            {"name", alliance->property().name()},
            {"outMember", war().getHcOutMembers().count()},
            {"nAreaId", std::max(0, war().getMyAllianceLotAreaId())},
            {"nJoinRank", war().joinRank(war().team())},
            {"nGroupId", war().getMyAllianceLotGroupId()},
            {"bDrawArea", war().isMyAllianceHasDrawLot()},
            {"bDrawLots", war().isMyAllianceHasDrawCSLot()},
            {"nRound", war().getCurChampionMatchRound()}};
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_BATTLE_TEAM_DATA_GOTTON", {{"myTeamData", data}}};
});

std::string_view whyNot(PlayerId uid) {
  const long long aid = module<allianceMgr>().getOwnAid();
  const auto member = module<realmWorld>().lord(uid);
  if (!member || !aid || member->minfo().aid() != aid) return gErrDef::Err_NOT_SAME_ALLIANCE;
  const bool isAllowed = war().isTeamManagerOperatable() && pyramidClientModule::isMeOfficer() &&
                         member->uinfo().cityLevel() >= APPOINT_MEM_CITYLV_MIN;
  return isAllowed ? gErrDef::Err_None : gErrDef::Err_CONDITION_NOT_REACH;
}

bool isMember(PlayerId uid) { return season()["members"].table().has(uid.text()); }

Answer change(PlayerId uid, bool isSent) {
  setMember(uid, isSent);
  if (uid.num() == double(ownUid())) tellTeamChange();
  const Value record = module<pyramidWarCtrl>().getMembers()[uid.text()];
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_APPOINT_STATE_CHANGE",
          {{"updatedData", Table{{uid.text(), record}}}}};
}

const Rule appoint(pyramidNewPostSeasonWarCtrl::reqPwHcAppoint, [](PlayerId uid) -> Answer {
  if (const auto error = whyNot(uid); error != gErrDef::Err_None) return refusal(error);
  if (isMember(uid) || war().getHcOutMembers().count() >= gPyramidWarCsMaxMemberCount)
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  return change(uid, true);
});

const Rule dismiss(pyramidNewPostSeasonWarCtrl::reqPwHcDisappoint, [](PlayerId uid) -> Answer {
  if (const auto error = whyNot(uid); error != gErrDef::Err_None) return refusal(error);
  if (!isMember(uid)) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  return change(uid, false);
});

const Rule quit(pyramidNewPostSeasonWarCtrl::reqPwHcQuitTeam, []() -> Answer {
  constexpr MessageName kMessage = "MESSAGE_SERVER_PYRAMIDBATTLE_HC_QUIT_TEAM";
  if (war().getPostSeasonWarState() != APPLY_ING || !war().isSelfAppointToBattle()) {
    push(kMessage, {{"err", gErrDef::Err_CONDITION_NOT_REACH}});
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  }
  setMember(ownUid(), false);
  season().set("teamVersion", season()["teamVersion"].num() + 1);
  return {kMessage};
});

bool isOwnPhaseOver(double now) {
  const double end = season()["allianceStateEndTime"].num();
  return end > 0 && end <= now;
}

// Ends the championship for the player's alliance after its last match. Advances the regular season
// first, because its battles until then take place without the fighters.
void endOwnMatches(double now) {
  const std::vector<double> matches = ownMatches();
  const double end = matches.empty() ? 0 : matches.back() + PYRAMIDWAR_ALLIANCE_BATTLE_TIME;
  if (!end || end > now) return;
  followRegularSeason(end);
  season().set("allianceState", Own::FINISH);
}

}  // namespace

// After an absence, does everything that was due, one step after another.
void followChampionship(double now) {
  if (!season().has("state")) return;  // the championship's file is damaged
  bool hasChanged = false;
  for (PassedEnds passed(now);; hasChanged = true) {
    settleChampionship(now);
    settleOwnMatches(now);
    const int state = war().getPostSeasonWarState();
    const double end = pyramidSchedule::timesOf(state).end;
    if (state == APPLY_ING && now >= end - kTeamsStand) completeTeam();
    if (state == CHAMPIONSHIP && (hasChanged || isOwnPhaseOver(now))) endOwnMatches(now);
    if (!passed.take(end)) break;
    if (state == CHAMPIONSHIP) rememberSeason();
    // Lets the regular season catch up first: the fighters take part in its battles until they are
    // chosen for the championship, and again once they are out.
    if (state == APPLY_ING || state == CHAMPIONSHIP) followRegularSeason(passed.time());
    enter(pyramidSchedule::stateAfter(state), passed.time());
  }
  openMatches(now);
  const bool isOwnOver = isOwnPhaseOver(now);
  if (hasChanged || isOwnOver) followOwn();
  if (hasChanged) tellChange();
  if (isOwnOver && !hasChanged) tellOwnChange();
}

void releaseFighters() {
  if (season()["allianceState"].integer() != Own::FINISH ||
      war().getPostSeasonWarState() != CHAMPIONSHIP)
    return;
  progress().isInShortlist(false);
  setMembers({});
  tellOwnChange();
}
