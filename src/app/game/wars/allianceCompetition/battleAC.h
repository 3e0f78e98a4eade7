// Plays a match of two alliances in three lanes, one above the other, with one duel per lane in
// each round. For each member who falls, and after a skip also for those who fell before, sends
// {name = "soldier_died", data = {uid}} to the surrounding flow.
#pragma once

#include <array>
#include <vector>

#include "app/common/tabMachine/context.h"
#include "app/constdef/ids.h"
#include "app/facade/battle/soldierFigures.h"
#include "app/state/contests/leagueDuel.h"
#include "engine/text/text.h"

class battleAC : public Context {
 public:
  explicit battleAC(const Ref<Node>& field) : field_(field) {}
  double getPlayPercent() const;  // 0 to 1
  const char* className() const override { return "battleAC"; }

 protected:
  Tab steps() override;

 private:
  struct Duel {
    std::array<LeagueDuel::Side, 2> sides;  // left, then right; so are all pairs below
    int loser = 0;
    PlayerId fallen() const { return sides[std::size_t(loser)].uid; }
  };
  struct Fighter {
    PlayerId uid;
    Ref<soldierFigures> figures;
    Ref<Text> name;
    double power = 0;  // before the first duel
    Point post;
  };
  struct Lane {
    Node* strip = nullptr;
    std::vector<Duel> duels;
    std::array<Fighter, 2> fighters;
  };

  void read(const Table& report);
  void skipTo(int round);
  void play(double seconds);
  void enterRound(int round);
  void setFighter(Lane& lane, int side, const Duel& duel);
  void advance(double time);
  void strike();
  void decide();
  static void showOutcome(Lane& lane, const Duel& duel, bool isSeen = true);
  void tellFallen(PlayerId uid);
  int rounds() const;

  Ref<Node> field_;
  Lane lanes_[3];
  double time_ = 0;
  int round_ = -1;
  int strikes_ = 0;         // in this round
  bool isDecided_ = false;  // in this round
  bool isPlaying_ = false;
};
