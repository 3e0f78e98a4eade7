// The playoffs that follow the regular season: four groups of eight alliances, whose winners meet
// in the semi-finals. The newer post-season with its championship is in
// `pyramidNewPostSeasonWarCtrl`.
#include <algorithm>
#include <map>
#include <tuple>

#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/records.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/others/realmWorld.h"

namespace {

constexpr int kGroups = 4, kGroupSize = 8;
constexpr int kKnockoutRounds = 3, kSemifinal = 4, kFinal = 5;

Table playoffs() { return records("pyramidWar")["playoffs"].table(); }

// The winners of a round, as recorded when it ended; empty before that.
std::vector<long long> winnersOf(int round) {
  return aidsIn(playoffs()["winners"][std::to_string(round)]);
}

}  // namespace

int pyramidWarCtrl::postSeasonState() const { return playoffs()["state"].integer(); }
int pyramidWarCtrl::postSeasonAllianceState() const {
  return playoffs()["allianceState"].integer();
}
int pyramidWarCtrl::postCurRound() const { return playoffs()["round"].integer(); }
int pyramidWarCtrl::postTotalRound() const { return POSTSEASON_TOTAL_ROUND; }

int pyramidWarCtrl::curMatchType() const {
  const int round = postCurRound();
  return round == kFinal       ? gPostSeasonMatchType::FINAL
         : round == kSemifinal ? gPostSeasonMatchType::SEMIFINALS
                               : gPostSeasonMatchType::KNOCKOUT;
}

// ---- the bracket

// How many rounds have been decided.
int pyramidWarCtrl::playedRounds() const {
  using namespace gPostSeasonState;
  if (postSeasonState() == FINISH) return POSTSEASON_TOTAL_ROUND;
  if (postSeasonState() != APPLY_ING && postSeasonState() != WAIT_APPLY_NEXT) return 0;
  const bool isOver = postSeasonAllianceState() == gPostSeasonAllianceState::FINISH;
  return std::clamp(postCurRound() - !isOver, 0, POSTSEASON_TOTAL_ROUND);
}

// The alliances left before a round. The four best alliances of the last playoffs begin in
// different groups. In every match, the alliance with more points wins.
std::vector<long long> pyramidWarCtrl::playoffsBefore(int round) const {
  const bool isOver = postSeasonState() == gPostSeasonState::FINISH && playoffs().has("seeds");
  const Table top = playoffs()[isOver ? "seeds" : "top"].table();
  std::vector<long long> others;
  for (long long aid : module<pyramidTeams>().aids())
    if (!placeOfId(top, aid)) others.push_back(aid);
  // The seed in each group. Seeds 1 and 3 can meet in one semi-final, seeds 2 and 4 in the other.
  constexpr int kBest[kGroups] = {1, 3, 2, 4};
  std::vector<long long> left;
  for (int group = 0; group < kGroups; ++group)
    for (int slot = 0; slot < kGroupSize; ++slot)
      left.push_back(slot == group * 2
                         ? (long long)top[kBest[group]].num()
                         : others[std::size_t(group + kGroups * (slot - (slot > group * 2)))]);
  return module<pyramidTeams>().leftBefore(round, left, &winnersOf);
}

Table pyramidWarCtrl::getPostSeasonKnockoutMatchInfo(const std::string& group) const {
  const int index = group.size() == 1 ? group[0] - 'A' : -1;
  if (index < 0 || index >= kGroups) return {};
  const std::vector<long long> all = playoffsBefore(1);
  auto side = [&](int slot) {
    const long long aid = all[std::size_t(index * kGroupSize + slot)];
    return Table{{"aid", aid}, {"kid", getPostSeasonAllianceInfo(aid)["kid"]}};
  };
  Table matches;
  for (int slot = 0; slot < kGroupSize; slot += 2)
    matches.push(Table::list({side(slot), side(slot + 1)}));
  return matches;
}

std::optional<std::string> pyramidWarCtrl::findPostSeasonKnockoutGroup(AllianceId aid) const {
  const std::vector<long long> all = playoffsBefore(1);
  const auto found = std::ranges::find(all, (long long)aid.num());
  if (found == all.end()) return {};
  return std::string(1, char('A' + (found - all.begin()) / kGroupSize));
}

bool pyramidWarCtrl::getIsPromote(int round, AllianceId aid) const {
  if (round > playedRounds()) return false;
  const std::vector<long long> winners = playoffsBefore(round + 1);
  return std::ranges::find(winners, (long long)aid.num()) != winners.end();
}

bool pyramidWarCtrl::getPostSeasonAidIsKnockout(AllianceId aid) const {
  return playedRounds() > 0 && !getIsPromote(playedRounds(), aid);
}

// An alliance that has lost its semi-final is still in the playoffs, since it plays for third
// place.
bool pyramidWarCtrl::isInPlayoffs(AllianceId aid) const {
  const int next = std::max(postCurRound(), playedRounds() + 1);
  const std::vector<long long> left = playoffsBefore(std::clamp(next, 1, kSemifinal));
  return std::ranges::find(left, (long long)aid.num()) != left.end();
}

Table pyramidWarCtrl::getSemifinals() const {
  if (playedRounds() < kKnockoutRounds) return {};
  const std::vector<long long> four = playoffsBefore(kSemifinal);
  return {{"A", Table::list({four[0], four[1]})}, {"B", Table::list({four[2], four[3]})}};
}

// The winners of the semi-finals play for first place, the losers for third.
Table pyramidWarCtrl::getFinal() const {
  if (playedRounds() < kSemifinal) return {};
  const std::vector<long long> best = playoffsBefore(kFinal);
  std::vector<long long> others = playoffsBefore(kSemifinal);
  std::erase_if(others, [&](long long aid) { return aid == best[0] || aid == best[1]; });
  return {{"A", Table::list({best[0], best[1]})}, {"B", Table::list({others[0], others[1]})}};
}

Table pyramidWarCtrl::playoffsResult() const {
  const std::vector<long long> best = playoffsBefore(kFinal);
  std::vector<long long> all = playoffsBefore(kSemifinal);
  const long long champion = playoffsBefore(kFinal + 1)[0];
  // The winner of the match for third place. Until this is recorded, the points decide.
  const Value third = playoffs()["winners"]["third"];
  std::map<long long, double> points = module<pyramidTeams>().points(all);
  std::ranges::stable_sort(all, std::ranges::greater(), [&](long long aid) {
    const bool isFinalist = aid == best[0] || aid == best[1];
    return std::tuple(aid == champion, isFinalist, third == aid, points[aid]);
  });
  return Table::list({all[0], all[1], all[2], all[3]});
}

// The result of the last playoffs. While new playoffs are running, returns their result instead,
// which is empty until it is decided.
Table pyramidWarCtrl::playoffsBest() const {
  const bool isRunning = postSeasonState() == gPostSeasonState::APPLY_ING ||
                         postSeasonState() == gPostSeasonState::WAIT_APPLY_NEXT;
  if (!isRunning) return playoffs()["top"].table();
  return playedRounds() < kFinal ? Table() : playoffsResult();
}

int pyramidWarCtrl::getPostSeasonTop3Rank(AllianceId aid) const {
  return placeOfId(playoffsBest(), aid);
}

// When the alliance's next match begins; 0 until the alliance has signed up for the round and its
// match has been drawn.
double pyramidWarCtrl::getBattleTime(AllianceId aid) const {
  using namespace gPostSeasonAllianceState;
  const int own = postSeasonAllianceState();
  if ((own != PREPARE && own != RUNNING) || !isInPlayoffs(aid)) return 0;
  const double end = playoffs()["allianceStateEndTime"].num();
  return own == RUNNING ? end - PYRAMIDWAR_ALLIANCE_BATTLE_TIME : end;
}

Table pyramidWarCtrl::getPostSeasonAllianceInfo(AllianceId aid) const {
  const auto team = module<pyramidTeams>().find(aid);
  if (!team) return {};
  return {{"aid", team->aid},        {"kid", team->kid},
          {"abbr", team->abbr},      {"name", team->name},
          {"kname", team->kname},    {"power", team->power},
          {"flag", team->flag},      {"allianceColour", team->allianceColour},
          {"memnum", team->members}, {"leadername", team->leaderName}};
}

Table pyramidWarCtrl::top4Alliance() const {
  Table told;
  const Table best = playoffsBest();
  for (int place = 1; place <= best.size(); ++place)
    told.set(std::to_string(place), Table{{"info", getPostSeasonAllianceInfo(best[place])}});
  return told;
}

// ---- gifts that the best alliances give their members

int pyramidWarCtrl::postSeasonGiftSendCount() const { return postSeasonGiftSendRecord().count(); }
Table pyramidWarCtrl::postSeasonGiftSendRecord() const {
  return playoffs()["gifts"].table().copy();
}
double pyramidWarCtrl::postSeasonBattleFinishTime() const { return playoffs()["finishTime"].num(); }
