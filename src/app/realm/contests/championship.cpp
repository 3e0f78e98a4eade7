// The matches of the post-season: who meets whom, cheering, and rewards.
#include "app/realm/contests/championship.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/contests/battlefields.h"
#include "app/realm/contests/prizes.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

// A round has `1 << (kRounds - round)` matches: 8, 4, 2 and 1 for rounds 1 to 4. Loops over the
// matches of a round count from 1 and rely on this.
constexpr int kRounds = 4;
constexpr double kCheerEnd = 600;  // seconds before a match begins
constexpr Prize kCheerGift{200104, 1};

const pyramidNewPostSeasonWarCtrl& war() { return module<pyramidNewPostSeasonWarCtrl>(); }
Table season() { return records("pyramidPostSeason"); }
double now() { return serviceFunctions::systemTime(); }

// ---- rewards of the season

// What has already been settled in this season.
Table settled() {
  // The marks belong to one season. When the season number differs, a new table replaces the old
  // one, so marks such as "points" from the last season can't block this one. Callers write into
  // the returned table without storing it again, so it must be the stored one.
  Table done = season()["settled"].table();
  if (done["seasonNo"] == war().getCurSeasonNo()) return done;
  done = {{"seasonNo", war().getCurSeasonNo()}};
  season().set("settled", done);
  return done;
}

double endOf(int round) { return war().matchTime(round) + PYRAMIDWAR_ALLIANCE_BATTLE_TIME; }

// Counts the winning sides that the player has cheered for in this round and sends a single gift
// multiplied by that number: three right cheers give three times `kCheerGift.count`. Without a
// right cheer nothing is sent.
void giveForCheers(int round) {
  int won = 0;
  for (int match = 1; match <= 1 << (kRounds - round); ++match) {
    const Table sides = *war().getChampionMatchInfo(round, match);
    for (const PyramidChampionSide& side : List<PyramidChampionSide>(sides))
      won += side.bWin() && war().isAllianceCheerUpForRound(round, side.nAid());
  }
  // Takes the end of the round, not the current time, because `settleChampionship` may get here
  // long afterwards. It has to live until `givePrizes` has run.
  const ItIsStill then(endOf(round));
  if (won)
    givePrizes("pyramid_cheer_gift", {{kCheerGift.id, kCheerGift.count * won}},
               "Seasonfight_title_01");
}

// Records which side has more cheers in the match of the player's alliance. That side gets the
// bonuses of gPyramidTalent::CHEERS.
void noteCrowd(int round) {
  // Zero means that the player has no alliance. Then, or when the alliance isn't in this round,
  // "cheerWinAid" keeps its earlier value.
  const long long own = module<allianceMgr>().getOwnAid();
  for (int match = 1; match <= 1 << (kRounds - round); ++match) {
    const Table sides = *war().getChampionMatchInfo(round, match);
    const PyramidChampionSide first = sides[1], second = sides[2];
    // With equal cheers the first side gets the bonuses, because of `>=`.
    if (own && (first.nAid() == own || second.nAid() == own))
      records("allianceWar")
          .set("cheerWinAid", first.nCheer() >= second.nCheer() ? first.nAid() : second.nAid());
  }
}

// Records the winners, so that later changes to the alliances don't affect them.
void noteWinners(int round) {
  // The next bracket gives the winners by points, and `winnersAsFought` replaces the one from the
  // player's own match. If the own alliance is at index 5 of the round, entry 5 / 2 = 2 of the
  // winners becomes the alliance at index 5 after a victory, or at index 4 after a defeat. This
  // also ends the own battle if it is still open.
  settled().set("winners" + std::to_string(round),
                Table::listOf(winnersAsFought(war().bracket(round + 1), war().bracket(round),
                                              war().matchTime(round))));
}

void settlePoints() {
  const int points = war().getMyPersonalIntegral();
  std::vector<Prize> prizes;
  // Both limits of a band belong to it: a band from 10 to 20 includes 10 and 20. The search
  // doesn't stop at the first match, so overlapping bands would add up.
  for (const Value& band : allianceWarltCtrl::getHegemonyPointRewards().values()) {
    if (points < band["point"][1].num() || points > band["point"][2].num()) continue;
    for (const Prize& prize : prizesOf(band["reward"])) prizes.push_back(prize);
  }
  const ItIsStill then(endOf(kRounds));
  givePrizes("Seasonfight_des_13", prizes, "Seasonfight_title_01");
}

// Updates the screens when a match begins or ends, and when it is too late to cheer.
void tellMatches() { push("MESSAGE_SERVER_PYRAMIDBATTLE_TOP_TEAM_DATA_CHANGE"); }

// Calls `act` once a season; `what` identifies it.
void once(const std::string& what, const Fn<void()>& act) {
  // The mark is set before `act` runs, so that a nested call with the same `what` does nothing.
  // The screens are told last, when the results of `act` are in place.
  if (settled()[what].isTrue()) return;
  settled().set(what, true);
  act();
  tellMatches();
}

// ---- battles

struct Match {
  long long red = 0, blue = 0;
  int place = 0;  // the match's number in its round
  // `aid` must be one of the two sides; for another alliance this returns `red`.
  long long opponentOf(long long aid) const { return red == aid ? blue : red; }
};

// Pairs neighbours in the bracket: A, B, C, D become A against B with place 1, and C against D
// with place 2. Comparing `i + 1` with the size also copes with an empty bracket, where `size() -
// 1` would wrap around.
std::vector<Match> matchesOf(int round) {
  const std::vector<long long> teams = war().bracket(round);
  std::vector<Match> matches;
  for (std::size_t i = 0; i + 1 < teams.size(); i += 2)
    matches.push_back({teams[i], teams[i + 1], int(i / 2) + 1});
  return matches;
}

// The `place` of the player's match while alliances still play in areas, before the championship.
// No match of the championship has this number.
constexpr int kBeforeChampionship = 9;

// Returns the group that an alliance reaches after some matches. The stronger the alliance, the
// higher its group.
int groupOf(int joinRank) { return 1 + (joinRank - 1) * 3 / gPyramidWarMatchTeam; }

// Returns the opponent in the next match of the area: another alliance of the same group, a
// stronger one each time.
long long areaOpponent() {
  // Collects the candidates from the last rank up to rank 1, then uses the number of matches
  // played as the index. With candidates at ranks 12, 8 and 3, the opponents are 12, 8, 3 and then
  // 12 again. While the own group is NONE, the whole area qualifies. If nobody does, the first
  // alliance of the bracket steps in.
  const PostSeasonProgress own = season()["progress"];
  const int group = own.groupId();
  const std::vector<long long> joined = war().joined();
  std::vector<long long> teams;
  for (int rank = std::min(int(joined.size()), gPyramidWarMatchTeam); rank >= 1; --rank)
    if (const long long aid = joined[std::size_t(rank - 1)];
        war().areaOf(rank) == war().getMyAllianceLotAreaId() && aid != war().team() &&
        (group == gPyramidWarGroupTeamClassify::NONE || groupOf(rank) == group))
      teams.push_back(aid);
  const auto played = std::size_t(own.matches());
  return teams.empty() ? war().bracket(1)[0] : teams[played % teams.size()];
}

// Outside the CHAMPIONSHIP state the own alliance is always blue and the opponent comes from its
// area. During the championship the bracket decides, and an alliance that isn't in the current
// round has no match.
std::optional<Match> ownMatch() {
  const long long own = module<allianceMgr>().getOwnAid();
  if (!own) return {};
  if (war().getPostSeasonWarState() != ePyramidWarState::CHAMPIONSHIP)
    return Match{areaOpponent(), own, kBeforeChampionship};
  for (const Match& match : matchesOf(war().getCurChampionMatchRound()))
    if (match.red == own || match.blue == own) return match;
  return {};
}

// Can be called repeatedly for the same match, since `openBattle` keeps a field that is still open
// and returns its kingdom. `place` gives simultaneous matches different fields, so it must be the
// same in each call.
int openMatch(const Match& match, double begin) {
  return openBattle({.number = pyramidWarltCtrl::getPyramidPostSeasonBattleField(),
                     .red = match.red,
                     .blue = match.blue,
                     .begin = begin,
                     .isPostSeason = true,
                     .match = match.place});
}

// While the battle is RUNNING, the stored time is its end, so the battle's length is subtracted.
// In the other states the stored time itself is taken as the beginning.
double ownBegin() {
  const double end = season()["allianceStateEndTime"].num();
  const bool isFought = war().getMyAllianceState() == ePyramidWarCsAState::RUNNING;
  return isFought ? end - PYRAMIDWAR_ALLIANCE_BATTLE_TIME : end;
}

// The kingdoms of the matches are a hundred apart; `% 97` gives each a different number of
// watchers.
double watchersOf(int kingdom) { return season()["watchers"].num() + kingdom % 97 * 3; }

// Returns the two camps of the player's battle, with the number of watchers.
Table camps(const Match& match) {
  // Stays empty unless the battle is running. Otherwise the field is opened first, because
  // `getWarData` needs a battle in that kingdom; merely asking for the opponent can therefore open
  // it.
  Table camps;
  if (war().getMyAllianceState() != ePyramidWarCsAState::RUNNING) return camps;
  const int kingdom = openMatch(match, ownBegin());
  for (const Table::Entry& camp : module<allianceWarCtrl>().getWarData(kingdom).warCampData()) {
    camp.value.table().set("watchNum", watchersOf(kingdom));
    camps.set(camp.key, camp.value);
  }
  return camps;
}

// Returns nothing if there is no match or `pyramidTeams` doesn't know the opponent. The camp type
// is the opponent's, not the player's.
std::optional<PyramidOpponent> ownOpponent() {
  const auto match = ownMatch();
  const long long own = module<allianceMgr>().getOwnAid();
  const auto team = match ? module<pyramidTeams>().find(match->opponentOf(own)) : std::nullopt;
  if (!team) return {};
  PyramidOpponent opponent = team->opponent(gPyramidWarCsMaxMemberCount);
  opponent.nTimeslot(pyramidWarltCtrl::slotAt(ownBegin()));
  opponent.campType(team->aid == match->red ? gAllianceWarCampType::red
                                            : gAllianceWarCampType::blue);
  opponent.campData(camps(*match));
  return opponent;
}

const Rule opponent(pyramidNewPostSeasonWarCtrl::reqPwHcGetMatchTeamInfo, []() -> Answer {
  const auto opponent = ownOpponent();
  if (!opponent) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_OPPO_DATA_GOTTON", {{"oppoData", *opponent}}};
});

// Updates the score once a minute for players who follow their alliance's battle.
const FeatureEntry<Clockwork> scores({[](double before, double now) {
  constexpr double kMinute = 60;
  // The state may still be RUNNING just after the end. Without the check of the time,
  // `ownOpponent` would then open the field anew after `finishBattle` has removed it.
  const bool isFought = war().getMyAllianceState() == ePyramidWarCsAState::RUNNING &&
                        season()["allianceStateEndTime"].num() > now;
  if (!isFought || !timesBetween(before, now, kMinute)) return;
  if (const auto opponent = ownOpponent())
    push("MESSAGE_SERVER_PYRAMIDBATTLE_HC_OPPO_DATA_GOTTON", {{"oppoData", *opponent}});
}});

const Rule enter(pyramidNewPostSeasonWarCtrl::reqPwHcEnterBattleGround, []() -> Answer {
  const auto match = ownMatch();
  const bool isAllowed = match && war().getMyAllianceState() == ePyramidWarCsAState::RUNNING &&
                         war().isSelfAppointToBattle() && !worldMapDefine::isInWar();
  if (!isAllowed) {
    push("MESSAGE_SERVER_PYRAMIDBATTLE_ENTERBATTLEFAIL");
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  }
  // The field must be open before the player goes there, since `enterBattle` does nothing for a
  // kingdom without a battlefield.
  enterBattle(openMatch(*match, ownBegin()));
  return {};
});

// ---- information about matches

const Rule bracket(pyramidNewPostSeasonWarCtrl::reqPwHcKoMatchData,
                   [] { return Answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_KO_MATCH_DATA_GOTTON"); });
const Rule oneMatch(pyramidNewPostSeasonWarCtrl::reqPwHcTopTeamRoomData, [](int, int) {
  return Answer("MESSAGE_SERVER_PYRAMIDBATTLE_TOP_TEAM_DATA_CHANGE");
});

const Rule watchers(pyramidNewPostSeasonWarCtrl::reqPwHcGetWatchNum, [](KingdomId kid) -> Answer {
  // Stores the number by kingdom and uses the same formula as `camps`, so both show the same
  // value. For kingdom 205, 205 % 97 is 11, which adds 33 to the season's number.
  Table watched = season()["watchNums"].table();
  watched.setById(kid, watchersOf(kid.integer()));
  season().set("watchNums", watched);
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_WATCH_NUM"};
});

// A player can cheer for one side of a match, until shortly before it begins.
const Rule cheer(pyramidNewPostSeasonWarCtrl::reqPwHcCheer,
                 [](AllianceId aid, int round, int match) -> Answer {
                   const auto sides = war().getChampionMatchInfo(round, match);
                   // An unknown match counts as closed. For a match at 10000, cheers are accepted
                   // before 9400; from that moment on `settleChampionship` may call `noteCrowd`,
                   // which needs final numbers.
                   const bool isOpen = sides && round == war().getCurChampionMatchRound() &&
                                       now() < war().matchTime(round) - kCheerEnd;
                   bool isSide = false, hasCheered = false;
                   if (sides)
                     for (const Value& side : sides->values()) {
                       // Requires a positive id, so that nobody can cheer for a side that has no
                       // alliance yet. The loop looks at both sides, so a cheer for one also rules
                       // out the other.
                       isSide = isSide || (aid.num() > 0 && side["nAid"].num() == aid.num());
                       hasCheered =
                           hasCheered || war().isAllianceCheerUpForRound(round, side["nAid"]);
                     }
                   if (!isOpen) return refusal(gErrDef::Err_NOT_IN_SPECIFY_TIME);
                   if (!isSide || hasCheered) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                   // Cheers are kept as one list of alliances for each round. The match needn't be
                   // stored, since an alliance plays only one match in a round.
                   Table cheers = season()["cheers"].table(),
                         ofRound = cheers[std::to_string(round)].table();
                   ofRound.push(aid);
                   cheers.set(std::to_string(round), ofRound);
                   season().set("cheers", cheers);
                   return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER"};
                 });

// ---- areas and ranking

// Lists the alliances of an area. The first match splits them into groups.
const Rule area(pyramidNewPostSeasonWarCtrl::reqPwHcGetGroupInfo, [](int area) -> Answer {
  const PostSeasonProgress own = season()["progress"];
  // True once the first area match is over, not when it begins. Until then all alliances are
  // listed under group 0.
  const bool isSplit = now() >= pyramidSchedule::timeOf(pyramidSchedule::subMatch3_1) +
                                    PYRAMIDWAR_ALLIANCE_BATTLE_TIME;
  Table groups;
  for (const WarTeam& team : module<pyramidTeams>().all()) {
    const bool isOwn = team.aid == war().team();
    PyramidTeam row = team.postSeasonTeam();
    const int rank = row.nJoinRank();
    // Rank 0 and ranks beyond the limit take no part in the areas.
    if (!rank || rank > gPyramidWarMatchTeam) continue;
    // The own alliance's area and group come from the recorded progress, the others' from their
    // rank. Before the own draw the area counts as 0.
    const int drawn = isOwn ? own.areaId().value_or(0) : war().areaOf(rank);
    if (drawn != area) continue;
    const int group = !isSplit ? 0 : isOwn ? own.groupId() : groupOf(rank);
    row.bDrawArea(true);
    row.nAreaId(area);
    row.nGroupId(group);
    Table list = groups[std::to_string(group)].table();
    list.push(row);
    groups.set(std::to_string(group), list);
  }
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_SUB_MATCH_TEAM_INFO", {{"arrRank", groups}}, area};
});

// Ranks by power the alliances that have signed up.
const Rule ranking(pyramidNewPostSeasonWarCtrl::reqPwHcGetTeamRank, []() -> Answer {
  const long long own = module<allianceMgr>().getOwnAid();
  // `ranks` is put into the reply while still empty and filled below, which relies on both being
  // the same table. The rank -1 remains if the own alliance hasn't signed up.
  Table ranks, reply{{"rankData", ranks}, {"myTeamRank", Table{{"rank", -1}}}};
  int rank = 0;
  for (long long aid : war().joined()) {
    // The rank is increased before the test, so skipped alliances still count. The own alliance
    // passes even beyond the limit: its row then goes into "myTeamRank" but not into the list.
    if (++rank > gPyramidWarMatchTeam && aid != own) continue;
    const WarTeam team = *module<pyramidTeams>().find(aid);
    const Table row{{"rank", rank},      {"nKid", team.kid},   {"nAid", aid},
                    {"abbr", team.abbr}, {"aName", team.name}, {"power", team.power}};
    if (aid == own) reply.set("myTeamRank", row);
    if (rank <= gPyramidWarMatchTeam) ranks.push(row);
  }
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_GET_TEAM_RANK", {{"arrRank", reply}}};
});

}  // namespace

// Catches up on whatever is due, in order, and can be called at any time: `once` skips what is
// done, and the first step that lies in the future ends the call. If `now` is between the end of
// round 2 and the last 600 seconds before round 3, rounds 1 and 2 are settled and round 3 returns
// at once. The points follow only after the last round, so their mark means that the whole season
// is settled. END is accepted for steps that are still outstanding then.
void settleChampionship(double now) {
  const int state = war().getPostSeasonWarState();
  if (state != ePyramidWarState::CHAMPIONSHIP && state != ePyramidWarState::END) return;
  if (settled()["points"].isTrue()) return;
  for (int round = 1; round <= kRounds; ++round) {
    const double begin = war().matchTime(round);
    if (now < begin - kCheerEnd) return;
    once("crowd" + std::to_string(round), [round] { noteCrowd(round); });
    if (now < endOf(round)) return;
    once("cheers" + std::to_string(round), [round] {
      // The winners must be recorded before the cheers are rewarded, because that may end the own
      // battle and change who has won.
      noteWinners(round);
      giveForCheers(round);
    });
  }
  once("points", &settlePoints);
}

bool hasWonOwnMatch(double begin) {
  const long long own = module<allianceMgr>().getOwnAid();
  if (!own || war().team() != own) return true;
  // Tests whether there is a result, not whether it is a victory. If the field was never opened,
  // it is opened now with its past beginning, and the next call ends it and reads the result.
  // `ownMatch` must still return the match in question, so call this before the state or round
  // moves on.
  if (!isOwnBattleWon(begin)) openMatch(*ownMatch(), begin);
  return isOwnBattleWon(begin).value_or(false);
}

void openMatches(double now) {
  if (war().getPostSeasonWarState() != ePyramidWarState::CHAMPIONSHIP) return;
  const int round = war().getCurChampionMatchRound();
  const double begin = war().matchTime(round);
  // The end is exclusive, matching the clock that finishes battles from `endTime` on, so a
  // finished round isn't opened again.
  if (now < begin || now >= begin + PYRAMIDWAR_ALLIANCE_BATTLE_TIME) return;
  // This is the kingdom that `openMatch` gets for place 1, the first match that `matchesOf`
  // returns. Both must keep using the same number and place.
  const int first =
      allianceWarCtrl::kingdomOf(pyramidWarltCtrl::getPyramidPostSeasonBattleField(), 1);
  if (module<allianceWarCtrl>().battlefield(first)) return;
  for (const Match& match : matchesOf(round)) openMatch(match, begin);
  tellMatches();
}
