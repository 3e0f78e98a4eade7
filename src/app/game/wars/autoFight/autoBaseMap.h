// The map on which groups fight automatically, five against five.
#pragma once

#include <array>
#include <vector>

#include "app/game/wars/autoFight/autoBaseGroup.h"

class autoBaseMap : public Node {
 public:
  autoBaseMap();
  const char* kind() const override { return "autoBaseMap"; }

  const std::vector<Ref<autoBaseGroup>>& groups() const { return tableGroup_; }
  // Starts the war: every five seconds each group loses a life, and a group that fights without any
  // lives left dies.
  void starWar();
  // Starts a fight between groups that have run into each other.
  void checkGroupRect();
  // Returns the nearest enemy group that has lives left. If the enemy group has no enemy yet, it
  // sets out to meet `group`.
  autoBaseGroup* getNearestEnemyGroupByType(autoBaseGroup& group);
  int getGroupLifeTime(int tag) const { return lives_[std::size_t(tag - 1)]; }
  int delGroupLifeTime(int tag) { return --lives_[std::size_t(tag - 1)]; }

 private:
  static constexpr int kGroups = 10;
  void initGroup();

  std::vector<Ref<autoBaseGroup>> tableGroup_;
  std::array<int, kGroups> lives_{1, 2, 1, 3, 1, 4, 1, 2, 1, 2};
};
