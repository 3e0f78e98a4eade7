#include <gtest/gtest.h>

#include "app/game/wars/allianceCompetition/groupStandings.h"

namespace {

struct Fought {
  int aid;
  int victories;
  double lanes, killPower;
};

Table group(const std::vector<Fought>& alliances) {
  Table all;
  for (const Fought& alliance : alliances) {
    Table battles;
    for (int round = 1; round <= 3; ++round)
      battles.set(std::to_string(round), Table{{"flag", round <= alliance.victories},
                                               {"score", round == 1 ? alliance.lanes : 0}});
    all.set(std::to_string(alliance.aid),
            Table{{"aid", alliance.aid}, {"killPower", alliance.killPower}, {"winFlags", battles}});
  }
  return all;
}

std::string order(const std::vector<Fought>& alliances) {
  std::string text;
  for (const Value& place : groupStandings(group(alliances), 7).table.values())
    text += place["aid"].text() + ":" + place["score"].text() + " ";
  return text;
}

}  // namespace

TEST(GroupStandingsTest, VictoriesThenLanesThenPower) {
  EXPECT_EQ(order({{3, 0, 9, 0}, {7, 1, 2, 5}, {1, 1, 4, 1}, {2, 2, 0, 0}, {9, 1, 2, 6}}),
            "2:6 1:3 9:3 7:3 3:0 ");
}

TEST(GroupStandingsTest, BeforeAnyVictoryTheOwnAllianceLeads) {
  EXPECT_EQ(order({{9, 0, 3, 100}, {3, 0, 1, 0}, {7, 0, 0, 0}}), "7:0 3:0 9:0 ");
}
