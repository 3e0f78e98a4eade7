// Plays the record of a battle: the soldiers march up, fight round by round and fall, and the
// winners cheer. Takes the screen, then two tables with the positions of the defender's and of the
// attacker's groups. For each BattleScript::Group::place, they have the points {src, dest} where
// the group's march begins and ends.
#pragma once

#include <string>
#include <vector>

#include "app/facade/battle/battleEngine.h"
#include "app/facade/battle/battleHpBar.h"
#include "app/facade/battle/soldierFigures.h"

class battle : public battleEngine {
 public:
  Tab tabShowStartBuff(const Table& buffs) override;
  Tab tabPlayWinCheer() override;
  const char* className() const override { return "battle"; }

 protected:
  Tab steps() override;

 private:
  struct Group {
    Ref<soldierFigures> figures;  // null for traps, and for towers, which the screen shows
    Ref<Node> trap;
    Handle<battleHpBar> bar;
    Point src, dest;
    int type = 0;
    double hp = 0;
  };
  void s1(const Args& args);
  void final();
  void play(int round);  // plays from that round on; round 0 begins with the march
  Tab loop(int round);
  Tab march();
  Tab fight(int round);

  std::vector<Group>& groups(bool isAtk) { return groups_[isAtk ? 0 : 1]; }
  void placeGroups(bool isAtk, const Table& places);
  void setHp(int round);
  void strike(const BattleScript::Hit& hit);
  void land(const BattleScript::Hit& hit);
  void showLoss(const BattleScript::Hit& hit, const Group& group);
  void updateGroup(bool isAtk, int place);
  void refreshLords();
  void run(double after, Fn<void()> call);

  std::vector<Group> groups_[2];
  // Projectiles, and texts that show losses. They remove themselves, unless the battle ends first.
  std::vector<Weak<Node>> passing_;
  int course_ = 0;  // counts the starts and the jumps to another round
  Table state_;
};
