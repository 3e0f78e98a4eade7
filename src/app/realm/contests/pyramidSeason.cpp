// The regular season of the pyramid war: a round a week. Alliances sign up for slots, get their
// opponents, and fight at the weekend.
#include "app/realm/contests/pyramidSeason.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/alliance/tellAllies.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/rule.h"
#include "app/realm/contests/battlefields.h"
#include "app/realm/contests/championship.h"
#include "app/realm/contests/phases.h"
#include "app/realm/contests/playoffBattles.h"
#include "app/realm/contests/pyramidAppointments.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/cheatGMCtrl.h"
#include "app/state/base/recordWrites.h"
#include "app/state/contests/contestSchedule.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/worldMapDefine.h"

namespace {

namespace Season = gRegularSeasonState;
namespace Own = gRegularSeasonAllianceState;

constexpr double kHour = 3600, kDay = 24 * kHour, kWeek = 7 * kDay;
constexpr double kPreparing = kHour / 2, kBeforeOpening = 3 * kDay;
constexpr double kWeekend = 2 * kDay;
constexpr int kShownMatches = 20;
// Values that `matches` has in place of an opponent's id.
constexpr int kNobodyLeft = 0, kTooFewFighters = -1;

const pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
Table season() { return records("pyramidWar"); }
double now() { return serviceFunctions::systemTime(); }

void tellChange() { push("MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE"); }

// ---- phases

// Returns when a state that begins at `begin` ends. The battles of a round have a whole weekend
// before the next round begins. A season stays finished for a day, and then the wait for the next
// one begins.
double endOf(int state, double begin) {
  if (state == Season::APPLY_ING) return begin + REGULAR_SEASON_APPLIING_TIME;
  if (state == Season::WAIT_APPLY_NEXT) return pyramidWarltCtrl::weekFrom(begin + kWeekend);
  if (state == Season::FINISH) return begin + kDay;
  return pyramidWarltCtrl::weekFrom(begin + kWeek);
}

// Announces the alliance's battles in its chat.
void tellSignedUp(long long uid, const Table& slots) {
  const double end = endOf(Season::WAIT_APPLY_NEXT, season()["stateEndTime"].num());
  for (const Value& slot : slots.values()) {
    const double begin = pyramidWarltCtrl::lastStart(slot.integer(), end);
    tellAllies(uid, {{"chatSysMsgType", gChatSysMsgType::pyramid_register_success},
                     {"text", "chat_pyramid_signed"},
                     {"values", Table{{"beginTime", begin},
                                      {"endTime", begin + PYRAMIDWAR_ALLIANCE_BATTLE_TIME}}}});
  }
}

int stateAfter(int state) {
  switch (state) {
    case Season::WAIT_OPEN:
      return Season::APPLY_ING;
    case Season::APPLY_ING:
      return Season::WAIT_APPLY_NEXT;
    case Season::WAIT_APPLY_NEXT:
      return war().regularCurRound() >= war().regularTotalRound() ? Season::FINISH
                                                                  : Season::APPLY_ING;
    default:
      return Season::WAIT_OPEN;
  }
}

bool isOpen() {
  const int state = war().regularSeasonState();
  return state == Season::APPLY_ING || state == Season::WAIT_APPLY_NEXT;
}

// Enters the season into the schedule. It is open from the first sign-up to the end of the last
// round.
void schedule() {
  const int phase = isOpen()                                          ? gActivityState::OPEN
                    : war().regularSeasonState() == Season::WAIT_OPEN ? gActivityState::PREPARE
                                                                      : gActivityState::CLOSE;
  const double end = isOpen() ? regularSeasonEnd() : season()["stateEndTime"].num();
  // While PYRAMIDACTIVITY is open, the war's button in a building's menu glows.
  for (int id : {gACtivityCenterUIEnum::PYRAMID_WAR, gACtivityCenterUIEnum::PYRAMIDACTIVITY})
    scheduleContest(id, phase, end);
  // PYRAMID_BATTLE and BATTLE_HUB are shown in the event list and the calendar. The battle hub
  // opens and closes with the season, because it offers no other war. Both entries also lead to the
  // playoffs, which begin after a season's last round, so the entries stay open between two
  // seasons.
  const bool isWaiting = phase == gActivityState::PREPARE;
  const bool hasPlayoffs = war().regularSeasonState() == Season::FINISH ||
                           (isWaiting && war().regularCurRound() == war().regularTotalRound());
  for (int id : {gACtivityCenterUIEnum::PYRAMID_BATTLE, gACtivityCenterUIEnum::BATTLE_HUB})
    scheduleContest(id, hasPlayoffs ? gActivityState::OPEN : phase,
                    hasPlayoffs ? regularSeasonEnd() : end);
}

// Ends the sign-up before the weekend, so that a game that begins on a Friday has its first battles
// on the next day.
void endSignUpBeforeWeekend() {
  const double end = season()["stateEndTime"].num();
  const double weekend = pyramidWarltCtrl::weekFrom(end + 1) - kWeekend;
  if (war().regularSeasonState() == Season::APPLY_ING && weekend < end)
    season().set("stateEndTime", weekend);
}

// Sets the times that depend on the round with which a new game begins.
const FeatureEntry<RecordsBeginning> toldInShort({"pyramidWar", [](Table) {
                                                    endSignUpBeforeWeekend();
                                                    awaitSeason(regularSeasonEnd());
                                                    schedule();
                                                  }});

void setSlots(const Table& slots) {
  std::vector<Value> sorted = slots.values();
  std::ranges::sort(sorted, {}, [](const Value& slot) { return slot.num(); });
  season().set("signUp", Table::listOf(sorted));
  season().set("matches", Table());
}

void clearAppointments() {
  for (const Table::Entry& member : season()["appointments"].table()) member.value.table().clear();
}

// Returns the index of the smallest team, preferably the second if it is one of the smallest; 0 if
// there is only one team.
int smallestTeam(const Table& slots) {
  if (slots.size() < 2) return 0;
  int smallest = 2;
  for (int i = 1; i <= slots.size(); ++i)
    if (pyramidFighters(slots[i].integer()) < pyramidFighters(slots[smallest].integer()))
      smallest = i;
  return smallest;
}

// Chooses the opponents for the slots that the alliance has signed up for. With several slots, the
// smallest team gets no opponent if nobody can fight in it.
void drawOpponents() {
  Table matches;
  std::vector<Value> candidates = season()["opponents"].table().values();
  std::erase(candidates, Value(module<allianceMgr>().getOwnAid()));
  std::size_t next = std::size_t(war().regularCurRound());
  const Table slots = war().getSignUpInfo();
  const int smallest = smallestTeam(slots);
  for (int i = 1; i <= slots.size(); ++i) {
    const bool isEmpty = i == smallest && !pyramidFighters(slots[i].integer()) && !pyramidReserve();
    matches.set(slots[i].text(), isEmpty              ? Value(kTooFewFighters)
                                 : candidates.empty() ? Value(kNobodyLeft)
                                                      : candidates[next++ % candidates.size()]);
  }
  season().set("matches", matches);
}

// Whether anybody is in one of the alliance's teams, or could still be appointed. Members who are
// in the championship fight only there.
bool hasFighters() {
  return pyramidReserve() > 0 ||
         std::ranges::any_of(war().getSignUpInfo().values(),
                             [](auto& slot) { return pyramidFighters(slot.integer()) > 0; });
}

// Returns the first slot after `after` in which the player's alliance has an opponent; 0 if there
// is none.
int nextBattle(int after) {
  for (const Value& slot : war().getSignUpInfo().values())
    if (slot.integer() > after && !war().isTeamNotMatch(slot.integer()).isNotMatch)
      return slot.integer();
  return 0;
}

// Opens the battle that the player's alliance is fighting, and returns its kingdom.
int openOwnBattle() {
  const long long own = module<allianceMgr>().getOwnAid();
  const long long other = as<long long>(war().getmatchAidsInfo().byId(war().battleNumber()));
  const bool isOwnRed = war().battleNumber() % 2;
  return openBattle(
      {.number = war().battleNumber(),
       .red = isOwnRed ? own : other,
       .blue = isOwnRed ? other : own,
       .begin = season()["allianceStateEndTime"].num() - PYRAMIDWAR_ALLIANCE_BATTLE_TIME});
}

// Starts the season's `state` and the alliance's state `own` at `time`.
void begin(int state, int own, double time) {
  const int before = war().regularSeasonState();
  if (state != before) {
    season().set("stateEndTime", endOf(state, time));
    if (state == Season::APPLY_ING) {
      // After a season, the next one begins with its first round.
      season().set("round", before == Season::WAIT_APPLY_NEXT ? war().regularCurRound() + 1 : 1);
      setSlots(Table());
      clearAppointments();
      releaseFighters();
    }
  }
  season().merge({{"state", state}, {"allianceState", own}});
  season().set("allianceStateEndTime", {});
  season().set("battleNumber", {});
  // All states but NOT_APPLY need a sign-up: if nobody has chosen slots, the usual ones are taken.
  if (own != Own::NOT_APPLY && war().getSignUpInfo().isEmpty())
    setSlots(season()["usualSlots"].table());
  if (own == Own::APPLY_ED) {
    season().set("matches", Table());
    season().set("allianceStateEndTime", season()["stateEndTime"]);
  } else if (own != Own::NOT_APPLY) {
    drawOpponents();
  }
  if (own == Own::NOT_MATCH)
    for (const Table::Entry& match : war().getmatchAidsInfo())
      season()["matches"].table().set(match.key, kNobodyLeft);
  if (own == Own::PREPARE || own == Own::RUNNING) {
    season().set("battleNumber", nextBattle(0));
    season().set("allianceStateEndTime",
                 time + (own == Own::PREPARE ? kPreparing : PYRAMIDWAR_ALLIANCE_BATTLE_TIME));
    // The player fights in the slot that they asked for if that team has an opponent, or else in
    // the first battle, as long as there is a free place.
    const PyramidAppointment player = war().appointment(module<realmWorld>().own());
    const int wish = player.intendNumber(),
              slot = wish && !war().isTeamNotMatch(wish).isNotMatch ? wish : war().battleNumber();
    if (player.state() == gMemberState::NO_APPOINT && !isTakenBack(ownUid()) &&
        pyramidFighters(slot) < APPOINT_MAX)
      appointToPyramid(ownUid(), slot);
    // Other officers fill the remaining places.
    for (const Value& slot : war().getSignUpInfo().values())
      if (!war().isTeamNotMatch(slot.integer()).isNotMatch) fillPyramidTeam(slot.integer());
  }
  if (own == Own::RUNNING) openOwnBattle();
  schedule();
}

void advance(double time) {
  const int next = stateAfter(war().regularSeasonState());
  // If nobody has signed the alliance up by now, another officer does, unless all members who could
  // fight are in the championship.
  const bool isLeftOut =
      next == Season::WAIT_APPLY_NEXT && war().getSignUpInfo().isEmpty() && pyramidReserve() > 0;
  if (const long long officer = isLeftOut ? otherOfficer() : 0) {
    setSlots(Table::list({season()["usualSlots"][1]}));
    tellSignedUp(officer, war().getSignUpInfo());
  }
  const bool isSignedUp = next == Season::WAIT_APPLY_NEXT && !war().getSignUpInfo().isEmpty(),
             isFighting = isSignedUp && hasFighters();
  begin(next, isFighting ? Own::PREPARE : isSignedUp ? Own::NOT_MATCH : Own::NOT_APPLY, time);
  if (isFighting)
    season().set("allianceStateEndTime",
                 pyramidWarltCtrl::lastStart(war().battleNumber(), season()["stateEndTime"].num()));
}

// Advances from one battle to the next, and to the end of the round.
void advanceAlliance(double time) {
  const int fought = war().battleNumber();
  if (war().regularSeasonAllianceState() == Own::PREPARE) {
    season().merge({{"allianceState", Own::RUNNING},
                    {"allianceStateEndTime", time + PYRAMIDWAR_ALLIANCE_BATTLE_TIME}});
    openOwnBattle();
    return;
  }
  finishBattle(allianceWarCtrl::kingdomOf(fought));
  if (const int next = nextBattle(fought)) {
    season().merge(
        {{"allianceState", Own::PREPARE},
         {"battleNumber", next},
         {"allianceStateEndTime", time + pyramidWarltCtrl::calculateNextBattleTime(fought, next) -
                                      PYRAMIDWAR_ALLIANCE_BATTLE_TIME}});
  } else {
    season().set("allianceState", Own::FINISH);
    season().set("battleNumber", {});
    season().set("allianceStateEndTime", {});
  }
}

void setOpen(std::optional<int> openState) {
  season().set("openState", openState);
  if (openState == gPyramidWarOpenState::NOT_OPEN)
    season().set("firstOpenTime", now() + kBeforeOpening);
  tellChange();
}

bool isBattling() {
  const int own = war().regularSeasonAllianceState();
  return own == Own::PREPARE || own == Own::RUNNING;
}

void follow(double now) {
  if (war().pyramidWarOpenState() == gPyramidWarOpenState::NOT_OPEN &&
      war().getPyramidWarFirstOpenTime() <= now)
    setOpen(gPyramidWarOpenState::OPEN);
  if (war().pyramidWarOpenState() == gPyramidWarOpenState::OPEN &&
      followPhases({season(), &isBattling, &advance, &advanceAlliance}, now))
    tellChange();
}

// The player's alliance takes part once it is among the best of its kingdom. It starts without
// honour.
void joinTheBest() {
  const auto own = ownAlliance();
  if (!own || war().isCanApplyByAid(own->property().aid())) return;
  const std::vector<Alliance> all = module<realmWorld>().alliances();
  const auto stronger = std::ranges::count_if(all, [&](const Alliance& other) {
    return other.property().sourceKid() == own->property().sourceKid() &&
           other.property().totalBattle() > own->property().totalBattle();
  });
  if (stronger < pyramidTeams::kOfKingdom)
    records("pyramidTeams")["teams"].table().push(
        Table{{"aid", own->property().aid()}, {"honor", 0}});
}

// The championship comes first, so that fighters who are out of it can take part in the regular
// rounds that have begun since.
const FeatureEntry<Clockwork> rounds({[](double, double now) {
  joinTheBest();
  followChampionship(now);
  follow(now);
}});

const Rule update(pyramidWarCtrl::resetCacheData, [] {
  follow(now());
  return Answer();
});

// ---- phases that samples, tests and developers set

void setState(int state, int own) {
  begin(state, own, now());
  tellChange();
}

const Rule moveState(pyramidWarCtrl::setState, [](int state, int own) {
  setState(state, own);
  return Answer();
});
const Rule moveOpenState(pyramidWarCtrl::setOpenState, [](std::optional<int> openState) {
  setOpen(openState);
  return Answer();
});
const Rule moveRound(pyramidWarCtrl::setRound, [](int round) {
  season().set("round", round);
  return Answer();
});
const Rule moveSlots(pyramidWarCtrl::setSignUpInfo, [](const Table& slots) {
  setSlots(slots);
  return Answer();
});

// Commands may name the state that their sender sees. A command is out of date if the state has
// changed.
bool isMeant(const std::vector<std::string>& words, int state) {
  return words.empty() || words[0] == std::to_string(state);
}

const FeatureEntry<GmCommand> nextSeasonState({"/cyzczt",
                                               [](const std::vector<std::string>& words) {
                                                 const int state = war().regularSeasonState();
                                                 if (isMeant(words, state))
                                                   setState(stateAfter(state), Own::NOT_APPLY);
                                               }});
const FeatureEntry<GmCommand> nextAllianceState(
    {"/cyzclmzt", [](const std::vector<std::string>& words) {
       const int own = war().regularSeasonAllianceState();
       if (isMeant(words, own))
         setState(war().regularSeasonState(), own == Own::FINISH ? Own::NOT_APPLY : own + 1);
     }});
// Begins a season now, with its first round.
const FeatureEntry<GmCommand> newSeason({"/kjcyzcsj", [](const std::vector<std::string>&) {
                                           season().set("round", 1);
                                           setState(Season::APPLY_ING, Own::NOT_APPLY);
                                         }});
// Lets this kingdom into the war, or keeps it out.
const FeatureEntry<GmCommand> kingdom({"/kjcyzctjwg", [](const std::vector<std::string>&) {
                                         using namespace gPyramidWarOpenState;
                                         setOpen(war().pyramidWarOpenState() == OPEN ? NOT_OPEN
                                                                                     : OPEN);
                                       }});
// Draws the opponents, so that the alliances that have signed up prepare their battles.
const FeatureEntry<GmCommand> match({"/yxdf", [](const std::vector<std::string>&) {
                                       setState(Season::WAIT_APPLY_NEXT, Own::PREPARE);
                                     }});

// When the player leaves the alliance, its sign-up and teams are reset, and the player leaves the
// battlefield. Each alliance has its own history of battles.
const FeatureEntry<AllianceChange> allianceChange(
    {.left =
         [] {
           if (worldMapDefine::isInPyramid()) {
             leaveBattle();
             push("MESSAGE_UI_PYRAMID_REQ_EXIT_RSP");
           }
           setSlots(Table());
           clearAppointments();
           setState(war().regularSeasonState(), Own::NOT_APPLY);
         },
     .founded = [] { season()["history"].table().clear(); },
     .getOwned = [] { return season()["history"].table(); },
     .topic = "pyramidBattles"});

// ---- signing up

// Tells the player the reason, and sends `message` to the screens that wait for the answer.
Answer fail(std::string_view error, MessageName message) {
  push(message, {{"err", error}});
  return refusal(error);
}

const Rule loads(pyramidWarCtrl::regularSeasonGetApplyInfoReq, []() -> Answer {
  Table loads = season()["loads"].table().copy();
  for (const Value& slot : war().getSignUpInfo().values())
    loads.set(slot.text(), loads[slot.text()].num() + 1);
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_APPLYTIMEBACK", {{"info", Table{{"retdata", loads}}}}};
});

const Rule signUp(pyramidWarCtrl::regularSeasonApplyReq, [](const Table& slots) -> Answer {
  if (!mayOwn(gAPermission::PYRAMID_WAR_APPLY))
    return fail(module<permissionCtrl>().refusal(), "MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPFAIL");
  Table held = war().getSignUpInfo(), taken, refused;
  const bool isAllowed = pyramidClientModule::isMeOfficer() && war().isTeamManagerOperatable() &&
                         held.size() + slots.size() <= war().getMaxTeamCount();
  if (!isAllowed || slots.isEmpty())
    return fail(gErrDef::Err_CONDITION_NOT_REACH, "MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPFAIL");
  for (const Value& slot : slots.values()) {
    const double load = season()["loads"].table().byId(slot).num();
    const bool isRefused =
        placeOfId(held, slot) || load >= war().getRegularSeasonApplyMaxAllianceNum();
    (isRefused ? refused : taken).push(slot);
    if (!isRefused) held.push(slot);
  }
  setSlots(held);
  tellSignedUp(ownUid(), taken);
  tellChange();
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPSUCCESS", {{"failedNumbers", refused}}};
});

// ---- opponents

PyramidOpponent opponent(int slot) {
  const auto team = module<pyramidTeams>().find(war().getmatchAidsInfo().byId(slot));
  if (!team) return {};
  const bool isFought =
      slot == war().battleNumber() && war().regularSeasonAllianceState() == Own::RUNNING;
  PyramidOpponent opponent = team->opponent(APPOINT_MAX);
  opponent.campType(slot % 2 ? gAllianceWarCampType::blue : gAllianceWarCampType::red);
  if (isFought)
    opponent.campData(module<allianceWarCtrl>().getWarData(openOwnBattle()).warCampData());
  return opponent;
}

Table allOpponents() {
  Table info;
  for (const Table::Entry& match : war().getmatchAidsInfo())
    if (match.value.num() > 0) info.set(match.key, opponent(Value(match.key).integer()));
  return {{"info", info}};
}

const Rule opponents(pyramidWarCtrl::regularSeasonGetMatchAllianceInfoReq, []() -> Answer {
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_OPPOINFOBACK", allOpponents()};
});

// Updates the score once a minute for players who follow their alliance's battle from outside.
const FeatureEntry<Clockwork> scores({[](double before, double now) {
  constexpr double kMinute = 60;
  const bool isFought = war().regularSeasonAllianceState() == Own::RUNNING &&
                        season()["allianceStateEndTime"].num() > now;
  if (isFought && timesBetween(before, now, kMinute))
    push("MESSAGE_SERVER_PYRAMIDBATTLE_OPPOINFOBACK", allOpponents());
}});

// Pairs alliances of about the same strength, regardless of later changes in the ranking. The
// player's alliance and its opponents have their own matches.
const Rule otherMatches(pyramidWarCtrl::regularSeasonGetMatchTotalInfoReq, []() -> Answer {
  std::vector<WarTeam> teams = module<pyramidTeams>().all();
  Table busy = Table::list({module<allianceMgr>().getOwnAid()});
  for (const Table::Entry& match : war().getmatchAidsInfo()) busy.push(match.value);
  std::erase_if(teams, [&](const WarTeam& team) { return placeOfId(busy, team.aid) != 0; });
  Table pairs;
  for (std::size_t i = 0; i + 1 < teams.size() && pairs.size() < kShownMatches; i += 2)
    pairs.push(Table::list({teams[i].rankRow(), teams[i + 1].rankRow()}));
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_OTHEROPPOINFOBACK", {{"info", pairs}}};
});

// ---- ranking and history

bool isWanted(const WarTeam& team, int kind, const Table& params) {
  using namespace gRegularSeasonRankReqType;
  if (kind == RANGE)
    return team.place >= params["startrank"].integer() && team.place <= params["endrank"].integer();
  const std::string key = params["keyname"].text();
  if (kind == SEARCH) return isNameFound(team.name, key) || isNameFound(team.abbr, key);
  return team.kid == module<lordInfoCtrl>().getMapSourceKid();
}

MessageName answerOf(int kind) {
  using namespace gRegularSeasonRankReqType;
  if (kind == RANGE) return "MESSAGE_SERVER_PYRAMIDBATTLE_RANKINFOBACK";
  if (kind == SEARCH) return "MESSAGE_SERVER_PYRAMIDBATTLE_SEARCHINFOBACK";
  return "MESSAGE_SERVER_PYRAMIDBATTLE_MYKINGDOMRANKINFOBACK";
}

const Rule ranking(
    pyramidWarCtrl::getRanking, [](int kind, const Table& params, const Value& addData) -> Answer {
      using namespace gRegularSeasonRankReqType;
      const int first = params["startrank"].integer();
      if (kind == RANGE && (first < 1 || params["endrank"].integer() < first))
        return fail(gErrDef::Err_ILLEGAL_PARAMS, "MESSAGE_SERVER_PYRAMIDBATTLE_SEARCHINFOERR");
      const std::vector<WarTeam> teams = module<pyramidTeams>().ranking();
      Table rows;
      int ownPlace = 0;
      for (const WarTeam& team : teams) {
        if (team.aid == module<allianceMgr>().getOwnAid()) ownPlace = team.place;
        if (isWanted(team, kind, params)) rows.push(team.rankRow());
      }
      const Table info{{"myRank", ownPlace}, {"totalRank", int(teams.size())}, {"rankData", rows}};
      return {answerOf(kind), {{"info", info}, {"addData", addData}}};
    });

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

const Rule history(pyramidWarCtrl::regularSeasonGetBattleRecordReq, []() -> Answer {
  const auto own = module<pyramidTeams>().find(module<allianceMgr>().getOwnAid());
  Table log;
  for (const Value& battle : season()["history"].table().values()) {
    const auto other = module<pyramidTeams>().find(battle["aid"]);
    if (!own || !other) continue;
    const bool isWin = battle["score"].num() > battle["otherScore"].num();
    const int slot = battle["number"].integer();
    log.push(Table{
        {"time", pyramidWarltCtrl::lastStart(slot, battle["time"].num())},
        {"number", slot},
        {"bCompetition", battle["bCompetition"].isTrue()},
        {"selfinfo", logSide(*own, battle["score"], isWin, battle["members"])},
        {"otherinfo", logSide(*other, battle["otherScore"], !isWin, battle["otherMembers"])}});
  }
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_HISTORYLISTBACK",
          {{"log", log}, {"gailv", own ? own->winrate : 0}}};
});

// ---- into the battle

const Rule enter(pyramidWarCtrl::enterBattle, [](bool isPlayoff) -> Answer {
  const bool isFighting =
      war().regularSeasonAllianceState() == Own::RUNNING &&
      war().appointment(module<realmWorld>().own()).joinNumber() == war().battleNumber();
  int kingdom = 0;
  if (!worldMapDefine::isInWar())
    kingdom = isPlayoff ? openOwnPlayoff() : isFighting ? openOwnBattle() : 0;
  if (!kingdom)
    return fail(gErrDef::Err_CONDITION_NOT_REACH, "MESSAGE_SERVER_PYRAMIDBATTLE_ENTERBATTLEFAIL");
  enterBattle(kingdom);
  return {};
});

}  // namespace

void followRegularSeason(double now) { follow(now); }

double regularSeasonEnd() {
  const int state = war().regularSeasonState();
  const double rounds = war().regularTotalRound(), end = season()["stateEndTime"].num();
  if (!isOpen())
    return (state == Season::FINISH ? endOf(Season::WAIT_OPEN, end) : end) + rounds * kWeek;
  return (state == Season::APPLY_ING ? endOf(Season::WAIT_APPLY_NEXT, end) : end) +
         (rounds - war().regularCurRound()) * kWeek;
}

double regularSeasonEndAfter(double time) {
  const double end = regularSeasonEnd(), season = (war().regularTotalRound() + 2.0) * kWeek;
  return end - (std::ceil((end - time) / season) - 1) * season;
}
