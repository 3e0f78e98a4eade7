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
  int place = 0;     // in the ranking; 1 is the best
  int strength = 0;  // among the same; 1 is the strongest
  long long aid = 0;
  int kid = 0;
  std::string kname, abbr, name, leaderName;
  int flag = 1, allianceColour = 1;
  double power = 0;
  int members = 0;
  int honor = 0;
  double winrate = 0;

  PyramidRankRow rankRow() const;
  PyramidTeam postSeasonTeam() const;  // its rank is that of those who have signed up
  // As its opponents are told; `most` may fight for a side.
  PyramidOpponent opponent(int most) const;
  // The members whom the team sends to a battle, at most so many.
  Fighters fighters(int most) const;
  // Those of an alliance of a far kingdom, the strongest first.
  std::vector<Member> farFighters(int most) const;
  // The points that they bring to the end of a battle: who has more of them wins. To the
  // championship the own alliance brings only those who were sent.
  double points(int most, bool isChampionship = false) const;
  static double pointsOf(const Member& fighter);
};

// A list of alliances' ids, as records hold it.
std::vector<long long> aidsIn(const Value& list);

class pyramidTeams : public PlayerModule {
 public:
  static constexpr int kOfKingdom = 10;  // so many of its best alliances may sign up

  std::vector<WarTeam> ranking() const;      // the best first
  std::vector<WarTeam> all() const;          // the same, in an order that no battle changes
  std::vector<long long> aids() const;       // in that order
  std::vector<long long> strongest() const;  // of the same, by their power
  std::optional<WarTeam> find(AllianceId aid) const;
  // The points of these alliances in a battle with full sides.
  std::map<long long, double> points(const std::vector<long long>& of,
                                     bool isChampionship = false) const;
};
