/*
 * Condenses each alliance's battles into a Ranked record, sorts the records by results or, before
 * the first victory, by id, and returns them as places.
 */
#include "app/game/wars/allianceCompetition/groupStandings.h"

#include <algorithm>
#include <tuple>
#include <vector>

namespace {

constexpr int kVictory = 3;

struct Ranked {
  Value aid;
  int winScore = 0;
  double branchScore = 0, killPower = 0;
};

Ranked rankedOf(const Value& alliance) {
  Ranked ranked{.aid = alliance["aid"], .killPower = alliance["killPower"].num()};
  for (const Table::Entry& fought : alliance["winFlags"].table()) {
    if (fought.value["flag"].isTrue()) ranked.winScore += kVictory;
    // Scores of lost battles count too.
    ranked.branchScore += fought.value["score"].num();
  }
  return ranked;
}

}  // namespace

List<GroupPlace> groupStandings(const Table& alliances, AllianceId ownAid) {
  std::vector<Ranked> ranks;
  for (const Table::Entry& alliance : alliances) ranks.push_back(rankedOf(alliance.value));
  const bool hasVictory =
      std::ranges::any_of(ranks, [](const Ranked& ranked) { return ranked.winScore != 0; });
  if (hasVictory)
    std::ranges::stable_sort(ranks, std::greater(), [](const Ranked& ranked) {
      // Compared from left to right, highest first: 6 points with a branch score of 4 beat 3
      // points with 9. Full ties keep the input order.
      return std::tuple(ranked.winScore, ranked.branchScore, ranked.killPower);
    });
  else
    std::ranges::stable_sort(ranks, std::less(), [&ownAid](const Ranked& ranked) {
      // false sorts before true, which puts the own alliance first: with own id 7, the ids 3, 7, 9
      // become 7, 3, 9.
      return std::pair(ranked.aid.num() != ownAid.num(), ranked.aid.num());
    });
  List<GroupPlace> places;
  for (const Ranked& ranked : ranks)
    places.push(Table{{"aid", ranked.aid}, {"score", ranked.winScore}});
  return places;
}
