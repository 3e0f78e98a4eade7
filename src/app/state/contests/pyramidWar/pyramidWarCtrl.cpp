#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/cheatGMCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/putOff.h"
#include "app/state/base/records.h"
#include "app/state/contests/contestSchedule.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/playoffBattles.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomCtrl.h"
#include "app/state/world/worldMapDefine.h"

PLAYER_MODULE(pyramidWarCtrl);

static const FeatureEntry<AllianceChange> allianceChange({.left = [] {
  module<pyramidWarCtrl>().clearAlliance();
}});
MODULE_OPERATION(pyramidWarCtrl, getPostSeasonTop3Rank);

namespace {

constexpr double kHour = 3600, kDay = 24 * kHour;
constexpr double kPreparing = kHour / 2, kBeforeOpening = 3 * kDay;
constexpr double kBetweenPlayoffs = 30 * kDay;
constexpr int kShownMatches = 20;
// Instead of an opponent's id.
constexpr int kNobodyLeft = 0, kTooFewFighters = -1;

double seasonSeconds(int state) {
  using namespace gRegularSeasonState;
  return state == APPLY_ING         ? REGULAR_SEASON_APPLIING_TIME
         : state == WAIT_APPLY_NEXT ? 3 * kDay
                                    : 7 * kDay;
}

int stateAfter(int state, bool isLastRound) {
  using namespace gRegularSeasonState;
  switch (state) {
    case NOT_OPEN:
      return WAIT_OPEN;
    case WAIT_OPEN:
      return APPLY_ING;
    case APPLY_ING:
      return WAIT_APPLY_NEXT;
    case WAIT_APPLY_NEXT:
      return isLastRound ? FINISH : APPLY_ING;
    default:
      return NOT_OPEN;
  }
}

// The older playoffs: each round is signed up to and fought, until the champion is known. After a
// while the next ones begin.
void followPlayoffs(pyramidWarCtrl& war) {
  using namespace gPostSeasonState;
  namespace Own = gPostSeasonAllianceState;
  const int state = war.postSeasonState(), own = war.postSeasonAllianceState(),
            round = war.postCurRound();
  const bool isFighting = state == WAIT_APPLY_NEXT && (own == Own::PREPARE || own == Own::RUNNING);
  if (war.getLeftTime(isFighting ? own : state) > 0) return;
  if (isFighting)
    return war.setPlayoffs(state, own == Own::PREPARE ? Own::RUNNING : Own::FINISH, round);
  if (state == APPLY_ING) return war.setPlayoffs(WAIT_APPLY_NEXT, Own::PREPARE, round);
  if (state == WAIT_APPLY_NEXT && round < war.postTotalRound())
    return war.setPlayoffs(APPLY_ING, Own::NOT_APPLY, round + 1);
  if (state != WAIT_APPLY_NEXT) return war.setPlayoffs(APPLY_ING, Own::NOT_APPLY, 1);
  war.setPlayoffs(FINISH, Own::NOT_APPLY, round);
  Table playoffs = records("pyramidWar")["playoffs"].table(),
        champions = playoffs["champions"].table();
  const double now = serviceFunctions::systemTime();
  playoffs.set("stateEndTime", now + kBetweenPlayoffs);
  champions.insert(1, Table{{"season", champions[1]["season"].num() + 1},
                            {"time", now},
                            {"aid", playoffs["top"][1]}});
}

double left(const Value& time) {
  return std::max(0.0, std::floor(time.num() - serviceFunctions::systemTime()));
}

// It is open from the first sign-up to the end of the last round.
void schedule(const pyramidWarCtrl& war) {
  using namespace gRegularSeasonState;
  const int state = war.regularSeasonState();
  const bool isOpen = state == APPLY_ING || state == WAIT_APPLY_NEXT;
  double end = serviceFunctions::systemTime() + war.getLeftTime(state);
  if (isOpen)
    end += (war.regularTotalRound() - war.regularCurRound()) *
           (seasonSeconds(APPLY_ING) + seasonSeconds(WAIT_APPLY_NEXT));
  if (state == APPLY_ING) end += seasonSeconds(WAIT_APPLY_NEXT);
  scheduleContest(gActivityTimeActivityID::PYRAMID_WAR,
                  isOpen               ? gActivityState::OPEN
                  : state == WAIT_OPEN ? gActivityState::PREPARE
                                       : gActivityState::CLOSE,
                  end);
}

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }

// The commands name the state that their sender sees; another one is out of date.
bool isMeant(const std::vector<std::string>& words, int state) {
  return words.empty() || words[0] == std::to_string(state);
}

const FeatureEntry<GmCommand> nextSeasonState(
    {"/cyzczt", [](const std::vector<std::string>& words) {
       const int state = war().regularSeasonState();
       if (isMeant(words, state))
         war().setState(stateAfter(state, war().regularCurRound() >= war().regularTotalRound()),
                        gRegularSeasonAllianceState::NOT_APPLY);
     }});
const FeatureEntry<GmCommand> nextAllianceState(
    {"/cyzclmzt", [](const std::vector<std::string>& words) {
       using namespace gRegularSeasonAllianceState;
       const int state = war().regularSeasonAllianceState();
       if (isMeant(words, state))
         war().setState(war().regularSeasonState(), state == FINISH ? NOT_APPLY : state + 1);
     }});
// Sets the time of a season: its first round begins.
const FeatureEntry<GmCommand> newSeason({"/kjcyzcsj", [](const std::vector<std::string>&) {
                                           war().setRound(1);
                                           war().setState(gRegularSeasonState::APPLY_ING,
                                                          gRegularSeasonAllianceState::NOT_APPLY);
                                         }});
// Lets this kingdom into the war, or keeps it out.
const FeatureEntry<GmCommand> kingdom({"/kjcyzctjwg", [](const std::vector<std::string>&) {
                                         using namespace gPyramidWarOpenState;
                                         war().setOpenState(
                                             war().pyramidWarOpenState() == OPEN ? NOT_OPEN : OPEN);
                                       }});
// Draws the opponents: those who have signed up prepare their battles.
const FeatureEntry<GmCommand> match({"/yxdf", [](const std::vector<std::string>&) {
                                       war().setState(gRegularSeasonState::WAIT_APPLY_NEXT,
                                                      gRegularSeasonAllianceState::PREPARE);
                                     }});

Table logSide(const WarTeam& team, const Value& score, bool isWin, const Value& memberCount) {
  return {{"abbr", team.abbr},
          {"name", team.name},
          {"kid", team.kid},
          {"flag", team.flag},
          {"allianceColour", team.allianceColour},
          {"memberCount", memberCount},
          {"ascore", score},
          {"iswin", isWin}};
}

}  // namespace

pyramidWarCtrl::pyramidWarCtrl() : war_(records("pyramidWar")) {
  timer_ = Scheduler::main().every(1, [this](double) { tick(); });
}

pyramidWarCtrl::~pyramidWarCtrl() { Scheduler::main().cancel(timer_); }

// ---- the season

std::optional<int> pyramidWarCtrl::pyramidWarOpenState() const {
  return as<std::optional<int>>(war_["openState"]);
}
int pyramidWarCtrl::regularSeasonState() const { return war_["state"].integer(); }
int pyramidWarCtrl::regularSeasonAllianceState() const { return war_["allianceState"].integer(); }
int pyramidWarCtrl::regularCurRound() const { return war_["round"].integer(); }
int pyramidWarCtrl::regularTotalRound() const { return war_["totalRound"].integer(); }

int pyramidWarCtrl::getPyramidWarSeasonType() const {
  if (pyramidWarOpenState() != gPyramidWarOpenState::OPEN) return gSeasonType::NONE;
  const int regular = regularSeasonState(), post = postSeasonState();
  if (regular == gRegularSeasonState::APPLY_ING || regular == gRegularSeasonState::WAIT_APPLY_NEXT)
    return gSeasonType::REGULAR_SEASON;
  return post == gPostSeasonState::APPLY_ING || post == gPostSeasonState::WAIT_APPLY_NEXT
             ? gSeasonType::POST_SEASON
             : gSeasonType::NONE;
}

double pyramidWarCtrl::getPyramidWarFirstOpenTime() const { return war_["firstOpenTime"].num(); }

// The codes of all four kinds differ.
double pyramidWarCtrl::getLeftTime(int state) const {
  const Table playoffs = this->playoffs();
  if (state == regularSeasonState()) return left(war_["stateEndTime"]);
  if (state == regularSeasonAllianceState()) return left(war_["allianceStateEndTime"]);
  if (state == postSeasonState()) return left(playoffs["stateEndTime"]);
  if (state == postSeasonAllianceState()) return left(playoffs["allianceStateEndTime"]);
  return 0;
}

int pyramidWarCtrl::battleNumber() const { return war_["battleNumber"].integer(); }

Table pyramidWarCtrl::getAllianceStateQueueData(int allianceState) const {
  const bool isThere = allianceState == regularSeasonAllianceState() && battleNumber();
  return isThere ? Table{{"number", battleNumber()}} : Table();
}

std::string pyramidWarCtrl::getDebugInfo() const {
  const int state = regularSeasonState();
  if (pyramidWarOpenState() != gPyramidWarOpenState::OPEN ||
      (state != gRegularSeasonState::APPLY_ING && state != gRegularSeasonState::WAIT_APPLY_NEXT))
    return {};
  return i18n("pyramid_round", {{"cur", regularCurRound()}, {"total", regularTotalRound()}});
}

// ---- phases

void pyramidWarCtrl::setOpenState(std::optional<int> openState) {
  war_.set("openState", openState);
  if (openState == gPyramidWarOpenState::NOT_OPEN)
    war_.set("firstOpenTime", serviceFunctions::systemTime() + kBeforeOpening);
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE");
}

void pyramidWarCtrl::setRound(int round) { war_.set("round", round); }

void pyramidWarCtrl::setSignUpInfo(const Table& slots) {
  std::vector<Value> sorted = slots.values();
  std::ranges::sort(sorted, {}, [](const Value& slot) { return slot.num(); });
  war_.set("signUp", Table::listOf(sorted));
  war_.set("matches", Table());
}

void pyramidWarCtrl::setState(int state, int allianceState) {
  namespace Season = gRegularSeasonState;
  namespace Own = gRegularSeasonAllianceState;
  const double now = serviceFunctions::systemTime();
  const int before = regularSeasonState();
  if (state != before) {
    war_.set("stateEndTime", now + seasonSeconds(state));
    if (state == Season::APPLY_ING) {
      // After a season, the next one begins with its first round.
      if (before != Season::WAIT_APPLY_NEXT) setRound(1);
      if (before == Season::WAIT_APPLY_NEXT) setRound(regularCurRound() + 1);
      setSignUpInfo(Table());
      for (const Table::Entry& member : appointments()) member.value.table().clear();
    }
  }
  war_.set("state", state);
  war_.set("allianceState", allianceState);
  war_.set("allianceStateEndTime", {});
  war_.set("battleNumber", {});
  // An alliance that has come so far has signed up, and its opponents are drawn.
  if (allianceState != Own::NOT_APPLY && getSignUpInfo().isEmpty())
    setSignUpInfo(war_["usualSlots"].table());
  if (allianceState == Own::APPLY_ED) {
    war_.set("matches", Table());
    war_.set("allianceStateEndTime", war_["stateEndTime"]);
  } else if (allianceState != Own::NOT_APPLY) {
    drawOpponents();
  }
  schedule(*this);
  if (allianceState == Own::NOT_MATCH)
    for (const Table::Entry& match : getmatchAidsInfo())
      getmatchAidsInfo().set(match.key, kNobodyLeft);
  if (allianceState == Own::PREPARE || allianceState == Own::RUNNING) {
    war_.set("battleNumber", nextBattle(0));
    war_.set("allianceStateEndTime",
             now + (allianceState == Own::PREPARE ? kPreparing : PYRAMIDWAR_ALLIANCE_BATTLE_TIME));
    if (appointment(module<realmWorld>().own()).joinNumber() == 0)
      appoint(ownUid(), battleNumber());
  }
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE");
}

void pyramidWarCtrl::clearAlliance() {
  setSignUpInfo(Table());
  war_.set("history", Table());
  for (const Table::Entry& member : appointments()) member.value.table().clear();
  setState(regularSeasonState(), gRegularSeasonAllianceState::NOT_APPLY);
}

// The second team has no opponent.
void pyramidWarCtrl::drawOpponents() {
  Table matches;
  const std::vector<Value> candidates = war_["opponents"].table().values();
  std::size_t next = std::size_t(regularCurRound());
  const int unmatched = regularCurRound() % 2 ? kTooFewFighters : kNobodyLeft;
  const Table slots = getSignUpInfo();
  for (int i = 1; i <= slots.size(); ++i)
    matches.set(slots[i].text(),
                i == 2 ? Value(unmatched) : candidates[next++ % candidates.size()]);
  war_.set("matches", matches);
}

// The first slot after another in which the own alliance has an opponent.
int pyramidWarCtrl::nextBattle(int after) const {
  for (const Value& slot : getSignUpInfo().values())
    if (slot.integer() > after && !isTeamNotMatch(slot.integer()).isNotMatch) return slot.integer();
  return 0;
}

void pyramidWarCtrl::advance() {
  using namespace gRegularSeasonState;
  const int next = stateAfter(regularSeasonState(), regularCurRound() >= regularTotalRound());
  const bool isFighting = next == WAIT_APPLY_NEXT && !getSignUpInfo().isEmpty();
  setState(next, isFighting ? gRegularSeasonAllianceState::PREPARE
                            : gRegularSeasonAllianceState::NOT_APPLY);
}

// From one battle to the next, and to the end of the round.
void pyramidWarCtrl::advanceAlliance() {
  using namespace gRegularSeasonAllianceState;
  const double now = serviceFunctions::systemTime();
  const int fought = battleNumber();
  if (regularSeasonAllianceState() == PREPARE) {
    war_.set("allianceState", RUNNING);
    war_.set("allianceStateEndTime", now + PYRAMIDWAR_ALLIANCE_BATTLE_TIME);
  } else if (const int next = nextBattle(fought)) {
    war_.set("allianceState", PREPARE);
    war_.set("battleNumber", next);
    war_.set("allianceStateEndTime", now + pyramidWarltCtrl::calculateNextBattleTime(fought, next) -
                                         PYRAMIDWAR_ALLIANCE_BATTLE_TIME);
  } else {
    war_.set("allianceState", FINISH);
    war_.set("battleNumber", {});
    war_.set("allianceStateEndTime", {});
  }
  announce("MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE");
}

void pyramidWarCtrl::tick() {
  using namespace gRegularSeasonAllianceState;
  if (pyramidWarOpenState() == gPyramidWarOpenState::NOT_OPEN &&
      getPyramidWarFirstOpenTime() <= serviceFunctions::systemTime())
    setOpenState(gPyramidWarOpenState::OPEN);
  if (pyramidWarOpenState() != gPyramidWarOpenState::OPEN) return;
  followPlayoffs(*this);
  const int state = regularSeasonAllianceState();
  if ((state == PREPARE || state == RUNNING) && getLeftTime(state) <= 0) return advanceAlliance();
  if (getLeftTime(regularSeasonState()) <= 0) advance();
}

void pyramidWarCtrl::resetPyramidWarEnd() { module<allianceWarCtrl>().resetResult(); }

void pyramidWarCtrl::fail(std::string_view error, MessageName message) {
  refuse(error);
  announce(message, {{"err", error}});
}

// ---- the own alliance

Table pyramidWarCtrl::getSignUpInfo() const { return war_["signUp"].table(); }
Table pyramidWarCtrl::getmatchAidsInfo() const { return war_["matches"].table(); }

pyramidWarCtrl::Unmatched pyramidWarCtrl::isTeamNotMatch(int slot) const {
  const Value aid = getmatchAidsInfo().byId(slot);
  if (aid.isNothing()) return {};
  return {aid.num() <= 0, aid.integer()};
}

int pyramidWarCtrl::getMaxTeamCount() const { return ALLIANCE_MAX_SIGNUP_COUNT; }

int pyramidWarCtrl::getRegularSeasonApplyMaxAllianceNum() const {
  return ::getRegularSeasonApplyMaxAllianceNum(module<kingdomCtrl>().getKingdomList().count());
}

// Only alliances of a kingdom that takes part.
bool pyramidWarCtrl::isCanApplyByAid(const Value& aid) const {
  return module<pyramidTeams>().find(aid).has_value();
}

bool pyramidWarCtrl::isTeamManagerOperatable() const {
  return regularSeasonState() == gRegularSeasonState::APPLY_ING &&
         regularSeasonAllianceState() == gRegularSeasonAllianceState::NOT_APPLY;
}

// ---- signing up

Request pyramidWarCtrl::regularSeasonGetApplyInfoReq() {
  return putOff("pyramidWarCtrl.regularSeasonGetApplyInfoReq", [this] {
    Table loads = war_["loads"].table().copy();
    for (const Value& slot : getSignUpInfo().values())
      loads.set(slot.text(), loads[slot.text()].num() + 1);
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_APPLYTIMEBACK", {{"info", Table{{"retdata", loads}}}});
  });
}

Request pyramidWarCtrl::regularSeasonApplyReq(const Table& slots) {
  return putOff(
      "pyramidWarCtrl.regularSeasonApplyReq", std::tie(slots), [this](const Table& slots) {
        Table held = getSignUpInfo().copy(), refused;
        const bool isAllowed =
            module<memberMgr>().istOfficer(ownUid()) && isTeamManagerOperatable() &&
            module<permissionCtrl>().hasPlayerPermission(gAPermission::PYRAMID_WAR_APPLY) &&
            held.size() + slots.size() <= getMaxTeamCount();
        if (!isAllowed || slots.isEmpty())
          return fail(gErrDef::Err_CONDITION_NOT_REACH, "MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPFAIL");
        for (const Value& slot : slots.values()) {
          const double load = war_["loads"].table().byId(slot).num();
          const bool isTaken =
              placeOfId(held, slot) || load >= getRegularSeasonApplyMaxAllianceNum();
          (isTaken ? refused : held).push(slot);
        }
        setSignUpInfo(held);
        answer("MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPSUCCESS", {{"failedNumbers", refused}});
        announce("MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE");
      });
}

// ---- opponents, ranking, history

Table pyramidWarCtrl::opponent(int slot) const {
  const auto team = module<pyramidTeams>().find(getmatchAidsInfo().byId(slot));
  if (!team) return {};
  const Fighters fighters = team->fighters(APPOINT_MAX);
  const bool isFought = slot == battleNumber() &&
                        regularSeasonAllianceState() == gRegularSeasonAllianceState::RUNNING;
  return {{"abbr", team->abbr},
          {"name", team->name},
          {"kname", team->kname},
          {"flag", team->flag},
          {"allianceColour", team->allianceColour},
          {"outMemberPower", fighters.power},
          {"outMemberCount", fighters.count},
          {"campType", slot % 2 ? gAllianceWarCampType::blue : gAllianceWarCampType::red},
          {"campData",
           isFought ? module<allianceWarCtrl>().getWarData(openBattle()).warCampData() : Table()},
          {"totalmem", APPOINT_MAX},
          {"leadername", team->leaderName},
          {"apower", team->power},
          {"curmem", team->members},
          {"rank", team->place},
          {"honor", team->honor},
          {"winrate", team->winrate}};
}

// The kingdom of the battle that the own alliance fights now.
int pyramidWarCtrl::openBattle() const {
  const long long own = module<allianceMgr>().getOwnAid();
  const long long other = (long long)getmatchAidsInfo().byId(battleNumber()).num();
  const bool isOwnRed = battleNumber() % 2;
  return module<allianceWarCtrl>().openBattle(
      {.number = battleNumber(),
       .red = isOwnRed ? own : other,
       .blue = isOwnRed ? other : own,
       .seconds = getLeftTime(regularSeasonAllianceState())});
}

Request pyramidWarCtrl::regularSeasonGetMatchAllianceInfoReq() {
  return putOff("pyramidWarCtrl.regularSeasonGetMatchAllianceInfoReq", [this] {
    Table info;
    for (const Table::Entry& match : getmatchAidsInfo())
      if (match.value.num() > 0) info.set(match.key, opponent(Value(match.key).integer()));
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_OPPOINFOBACK", {{"info", info}});
  });
}

// Neighbours of the ranking meet.
Request pyramidWarCtrl::regularSeasonGetMatchTotalInfoReq() {
  return putOff("pyramidWarCtrl.regularSeasonGetMatchTotalInfoReq", [this] {
    const std::vector<WarTeam> teams = module<pyramidTeams>().all();
    const long long own = module<allianceMgr>().getOwnAid();
    Table pairs;
    for (std::size_t i = 0; i + 1 < teams.size() && pairs.size() < kShownMatches; i += 2)
      if (teams[i].aid != own && teams[i + 1].aid != own)
        pairs.push(Table::list({teams[i].rankRow(), teams[i + 1].rankRow()}));
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_OTHEROPPOINFOBACK", {{"info", pairs}});
  });
}

Request pyramidWarCtrl::regularSeasonGetRankReq(int kind, const Table& params,
                                                const Value& addData) {
  return putOff(
      "pyramidWarCtrl.regularSeasonGetRankReq", std::tie(kind, params, addData),
      [this](int kind, const Table& params, const Value& addData) {
        using namespace gRegularSeasonRankReqType;
        const std::vector<WarTeam> teams = module<pyramidTeams>().all();
        const long long own = module<allianceMgr>().getOwnAid();
        const int ownKingdom = module<realmWorld>().alliance(own)
                                   ? module<realmWorld>().alliance(own)->property().sourceKid()
                                   : 0;
        const int first = params["startrank"].integer(), last = params["endrank"].integer();
        if (kind == RANGE && (first < 1 || last < first))
          return fail(gErrDef::Err_ILLEGAL_PARAMS, "MESSAGE_SERVER_PYRAMIDBATTLE_SEARCHINFOERR");
        Table rows;
        int ownPlace = 0;
        for (const WarTeam& team : teams) {
          if (team.aid == own) ownPlace = team.place;
          const std::string key = params["keyname"].text();
          const bool isWanted = kind == RANGE ? team.place >= first && team.place <= last
                                : kind == SEARCH
                                    ? isNameFound(team.name, key) || isNameFound(team.abbr, key)
                                    : team.kid == ownKingdom;
          if (isWanted) rows.push(team.rankRow());
        }
        const Table reply{
            {"info",
             Table{{"myRank", ownPlace}, {"totalRank", int(teams.size())}, {"rankData", rows}}},
            {"addData", addData}};
        if (kind == RANGE) return answer("MESSAGE_SERVER_PYRAMIDBATTLE_RANKINFOBACK", reply);
        if (kind == SEARCH) return answer("MESSAGE_SERVER_PYRAMIDBATTLE_SEARCHINFOBACK", reply);
        answer("MESSAGE_SERVER_PYRAMIDBATTLE_MYKINGDOMRANKINFOBACK", reply);
      });
}

Request pyramidWarCtrl::regularSeasonGetBattleRecordReq() {
  return putOff("pyramidWarCtrl.regularSeasonGetBattleRecordReq", [this] {
    const auto own = module<pyramidTeams>().find(module<allianceMgr>().getOwnAid());
    Table log;
    for (const Value& battle : war_["history"].table().values()) {
      const auto other = module<pyramidTeams>().find(battle["aid"]);
      if (!own || !other) continue;
      const bool isWin = battle["score"].num() >= battle["otherScore"].num();
      log.push(Table{
          {"time", battle["time"]},
          {"number", battle["number"]},
          {"bCompetition", battle["bCompetition"].isTrue()},
          {"selfinfo", logSide(*own, battle["score"], isWin, battle["members"])},
          {"otherinfo", logSide(*other, battle["otherScore"], !isWin, battle["otherMembers"])}});
    }
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_HISTORYLISTBACK",
           {{"log", log}, {"gailv", own ? own->winrate : 0}});
  });
}

Request pyramidWarCtrl::pyramidwarEnterReq() {
  return putOff("pyramidWarCtrl.pyramidwarEnterReq", [this] {
    const bool isFighting = regularSeasonAllianceState() == gRegularSeasonAllianceState::RUNNING &&
                            appointment(module<realmWorld>().own()).joinNumber() == battleNumber();
    int playoff = 0;
    if (!isFighting && postSeasonAllianceState() == gPostSeasonAllianceState::RUNNING) {
      std::vector<long long> left = playoffsBefore(postCurRound());
      for (const Value& aid : getFinal()["B"].table().values())  // for the third place
        if (postCurRound() == postTotalRound()) left.push_back((long long)aid.num());
      const std::size_t own =
          std::size_t(std::ranges::find(left, module<allianceMgr>().getOwnAid()) - left.begin());
      const std::size_t first = own / 2 * 2;
      if (own < left.size())
        playoff = openPlayoffBattle(int(own / 2) + 1, left[first], left[first + 1],
                                    getLeftTime(postSeasonAllianceState()));
    }
    if ((!isFighting && !playoff) || worldMapDefine::isInWar())
      return fail(gErrDef::Err_CONDITION_NOT_REACH, "MESSAGE_SERVER_PYRAMIDBATTLE_ENTERBATTLEFAIL");
    module<allianceWarCtrl>().enter(playoff ? playoff : openBattle());
    answer();
  });
}
