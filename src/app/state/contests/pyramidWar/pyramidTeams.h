// The alliances of all kingdoms that take part in the pyramid war.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/contests/pyramidWar/pyramidWarRecords.h"
#include "app/state/others/allianceRecords.h"

struct Fighters {
  int count = 0;
  double power = 0;
};

struct WarTeam {
  int place = 0;     // rank by honour; 1 is the best
  int strength = 0;  // rank by strength; 1 is the strongest
  long long aid = 0;
  int kid = 0;
  std::string kname, abbr, name, leaderName;
  int flag = 1, allianceColour = 1;
  double power = 0;
  int members = 0;
  int honor = 0;
  double winrate = 0;

  PyramidRankRow rankRow() const;
  PyramidTeam postSeasonTeam() const;  // with its rank among the teams that signed up
  // The team as its opponents see it. `most` is the number of members who may fight for a side.
  PyramidOpponent opponent(int most) const;
  // The number and the power of the members that the team sends to a battle, at most `most`.
  Fighters fighters(int most) const;
  // The fighters of an alliance of another kingdom, the strongest first.
  std::vector<Member> farFighters(int most) const;
  // The points that the fighters have earned by the end of a battle. The side with more points
  // wins. In the championship, only the members who were sent count for the player's alliance.
  double points(int most, bool isChampionship = false) const;
  static double pointsOf(const Member& fighter);
};

std::vector<long long> aidsIn(const Value& list);

class pyramidTeams : public PlayerModule {
 public:
  static constexpr int kOfKingdom = 10;  // how many of a kingdom's best alliances may sign up

  std::vector<WarTeam> ranking() const;      // all alliances, the best first
  std::vector<WarTeam> all() const;          // all alliances, in an order that battles don't change
  std::vector<long long> aids() const;       // the alliances' ids, in the order of `all`
  std::vector<long long> strongest() const;  // the alliances' ids, by power
  std::optional<WarTeam> find(AllianceId aid) const;
  // The points that each alliance in `of` would earn in a battle with full sides, by alliance id.
  std::map<long long, double> points(const std::vector<long long>& of,
                                     bool isChampionship = false) const;
  // The alliances that are left before a round. Neighbours in `bracket` play against each other.
  // While `winnersOf` returns nothing for a round, the side with more points counts as the winner.
  std::vector<long long> leftBefore(int round, std::vector<long long> bracket,
                                    std::vector<long long> (*winnersOf)(int round),
                                    bool isChampionship = false) const;
};
