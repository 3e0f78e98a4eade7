// The championship of the best 16 alliances.
#include <algorithm>
#include <cmath>
#include <map>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"

namespace {

// 16 alliances halve to 8, 4, 2 and 1. Round `kRounds` + 1 stands for the champion alone.
constexpr int kRounds = 4;
// Places in the bracket for the alliances that `bestOfAreas` returns, in the same order.
constexpr int kPositions[] = {12, 1, 2, 15, 4, 10, 13, 8, 7, 6, 3, 9, 14, 16, 11, 5};

double now() { return serviceFunctions::systemTime(); }
Table season() { return records("pyramidPostSeason"); }

// The kingdom of a match's battlefield while the match is being fought, else 0.
int battleOf(int match, double begin) {
  const int kingdom =
      allianceWarCtrl::kingdomOf(pyramidWarltCtrl::getPyramidPostSeasonBattleField(), match);
  const auto battle = module<allianceWarCtrl>().battlefield(kingdom);
  // The kingdom depends on the match but not on the round, so the begin time must tell a round's
  // battle from that of another round.
  return battle && battle->beginTime() == begin && begin <= now() ? kingdom : 0;
}

// How many other players cheer for an alliance. Strong alliances get more cheers, and the number
// varies with the round.
int crowdOf(long long aid, int place, int round) {
  // Uses no random number, so each call gives the same crowd. For alliance 100 in round 2 the
  // varying part is (3700 + 502) % 500 = 202; each better place adds 17.
  return (gPyramidWarMatchTeam - place) * 17 + int((aid * 37 + round * 251) % 500);
}

// The winners of a round, as recorded when it ended; empty before that.
std::vector<long long> winnersOf(int round) {
  const Table settled = season()["settled"].table();
  // The season number is compared so that winners recorded in another season are not taken for
  // this one's.
  return settled["seasonNo"] == season()["seasonNo"]
             ? aidsIn(settled["winners" + std::to_string(round)])
             : std::vector<long long>();
}

}  // namespace

double pyramidNewPostSeasonWarCtrl::matchTime(int round) const {
  using namespace pyramidSchedule;
  // Relies on the matches of the championship following one another in `Match`: round 1 is
  // `champion7_1` itself, round 3 the second after it.
  return std::floor(timeOf(Match(champion7_1 + round - 1)));
}

int pyramidNewPostSeasonWarCtrl::decidedRounds() const {
  int decided = 0;
  // A round counts once its full battle time is over. The bound is tested first, so `matchTime` is
  // not asked for a round beyond the last.
  while (decided < kRounds && matchTime(decided + 1) + PYRAMIDWAR_ALLIANCE_BATTLE_TIME <= now())
    ++decided;
  return decided;
}

int pyramidNewPostSeasonWarCtrl::getCurChampionMatchRound() const {
  // Stays at 4 once the final is decided, instead of moving on to 5.
  return std::min(decidedRounds() + 1, kRounds);
}

// The two best alliances of each area, the strongest first. The alliance with which the player
// plays this season comes last if it qualified, even if the player has left it.
std::vector<long long> pyramidNewPostSeasonWarCtrl::bestOfAreas() const {
  constexpr int kOfArea = 2;
  const long long own = team();
  const PostSeasonProgress progress = season()["progress"];
  const bool isOwnIn = own && progress.isTop16();
  std::map<int, int> sent;
  // The player's alliance takes one of its area's two places in advance, which leaves one for the
  // others there.
  if (isOwnIn) ++sent[progress.areaId().value_or(0)];
  std::vector<long long> best;
  const std::vector<long long> ranks = joined();
  for (long long aid : module<pyramidTeams>().aids()) {
    // An alliance that did not join gets the rank after the last, such as 11 among 10, and fails
    // the test below.
    const int rank = int(std::ranges::find(ranks, aid) - ranks.begin()) + 1;
    if (aid != own && rank <= std::min(int(ranks.size()), gPyramidWarMatchTeam) &&
        sent[areaOf(rank)]++ < kOfArea)
      best.push_back(aid);
  }
  if (isOwnIn) {
    // Pads with 0 if there are too few alliances, so that the player's own always takes the last
    // entry of `kPositions`, position 5.
    best.resize(gPyramidWarTopTeamNum - 1);
    best.push_back(own);
  }
  return best;
}

std::vector<long long> pyramidNewPostSeasonWarCtrl::bracket(int round) const {
  std::vector<long long> left(gPyramidWarTopTeamNum);
  std::size_t next = 0;
  // Positions count from 1: the strongest alliance gets position 12 and so index 11, the second
  // position 1 and index 0.
  for (long long aid : bestOfAreas()) left[std::size_t(kPositions[next++] - 1)] = aid;
  left = module<pyramidTeams>().leftBefore(round, left, &winnersOf, true);
  // With one round decided, round 2 is known but round 3 is all zeros. The length stays that of
  // the round, so callers can still index its matches.
  if (round > decidedRounds() + 1) std::ranges::fill(left, 0);
  return left;
}

// `first` must be the bracket of round 1, since an alliance keeps its position from there through
// all rounds. While lots are drawn, other alliances at positions 3, 6, 9, 12 and 15 show as not
// yet drawn; the player's own follows its recorded draw.
PyramidTeam pyramidNewPostSeasonWarCtrl::bracketTeam(long long aid,
                                                     const std::vector<long long>& first) const {
  const auto found = module<pyramidTeams>().find(aid);
  if (!found) return Table{{"bDrawLots", false}};
  PyramidTeam team = found->postSeasonTeam();
  const int position = int(std::ranges::find(first, aid) - first.begin()) + 1;
  const bool isOwn = aid == module<allianceMgr>().getOwnAid() && isMyAlliance1Of16Teams();
  // While lots are being drawn, only some alliances already have theirs.
  const bool hasDrawn = getPostSeasonWarState() != ePyramidWarState::CS_DRAW_LOTS ||
                        (isOwn ? isMyAllianceHasDrawCSLot() : position % 3 != 0);
  team.nTeamId(position);
  team.bDrawLots(hasDrawn);
  return team;
}

Table pyramidNewPostSeasonWarCtrl::getMyAllianceCSBattleInfo() const {
  Table rounds;
  if (getPostSeasonWarState() < ePyramidWarState::CS_DRAW_LOTS) return rounds;
  const std::vector<long long> first = bracket(1);
  // Goes one round past the decided ones to show who meets next. After the final that is round 5,
  // whose single entry is why the inner loop is bounded by the size.
  for (int round = 1; round <= std::min(decidedRounds(), kRounds) + 1; ++round) {
    const std::vector<long long> teams = bracket(round);
    Table matches;
    for (std::size_t i = 0; i < teams.size(); i += 2) {
      Table slots;
      for (std::size_t slot = i; slot < std::min(i + 2, teams.size()); ++slot) {
        const PyramidTeam team = bracketTeam(teams[slot], first);
        // Keys are the sides 1 and 2, so if only the second alliance has drawn, key 1 is missing
        // and the second does not move up.
        if (team.bDrawLots()) slots.set(int(slot - i) + 1, team);
      }
      matches.push(slots);
    }
    rounds.push(matches);
  }
  return rounds;
}

std::optional<Table> pyramidNewPostSeasonWarCtrl::getChampionMatchInfo(int round, int match) const {
  // The champion is asked for as match 1 of round 5 and comes as a list of one side, but only once
  // the final is over.
  if (round == kRounds + 1 && match == 1 && decidedRounds() == kRounds) {
    PyramidChampionSide champion = bracketTeam(bracket(round)[0], bracket(1)).table;
    champion.bWin(true);
    return Table::list({champion});
  }
  // Rounds 1 to 4 have 8, 4, 2 and 1 matches.
  if (round < 1 || round > kRounds || match < 1 || match > 1 << (kRounds - round)) return {};
  const std::vector<long long> teams = bracket(round);
  // Whoever stands in the next bracket has won. Before the round is decided the list is empty, so
  // neither side is marked as winner.
  const std::vector<long long> winners =
      round <= decidedRounds() ? bracket(round + 1) : std::vector<long long>();
  const double begin = matchTime(round);
  const std::vector<long long> all = bracket(1);
  // Match 3 has the slots 4 and 5.
  const std::size_t first = std::size_t(match - 1) * 2;
  Table sides;
  for (std::size_t slot = first; slot < first + 2; ++slot) {
    const long long aid = teams[slot];
    PyramidChampionSide side = bracketTeam(aid, all).table;
    side.bWin(aid && std::ranges::find(winners, aid) != winners.end());
    if (aid)
      side.nCheer(crowdOf(aid, side.nJoinRank(), round) + isAllianceCheerUpForRound(round, aid));
    sides.push(side);
  }
  // Only the first side, at index 1, carries the begin time and the kingdom; the kingdom is 0
  // unless the battle is being fought.
  PyramidChampionSide side = sides[1].table();
  side.finialBeginTime(begin);
  side.nBattleKid(battleOf(match, begin));
  return sides;
}

// ---- cheering and watching

bool pyramidNewPostSeasonWarCtrl::isAllianceCheerUpForRound(int round, AllianceId aid) const {
  return placeOfId(season()["cheers"][std::to_string(round)].table(), aid) != 0;
}

pyramidNewPostSeasonWarCtrl::Cheer pyramidNewPostSeasonWarCtrl::getMyCheerState(
    int round, AllianceId aid1, AllianceId aid2) const {
  // The first of the two that the player cheered for is returned; without one the default `Cheer`
  // is.
  for (AllianceId aid : {aid1, aid2})
    if (isAllianceCheerUpForRound(round, aid)) return {true, aid};
  return {};
}

std::optional<int> pyramidNewPostSeasonWarCtrl::getWatchNumByKid(KingdomId kid) const {
  return as<std::optional<int>>(season()["watchNums"].table().byId(kid));
}
