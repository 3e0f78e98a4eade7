// The ground on which groups fight by themselves, five against five.
#pragma once

#include <array>
#include <vector>

#include "app/game/wars/autoFight/autoBaseGroup.h"

class autoBaseMap : public Node {
 public:
  autoBaseMap();
  const char* kind() const override { return "autoBaseMap"; }

  const std::vector<Ref<autoBaseGroup>>& groups() const { return tableGroup_; }
  // Every five seconds each group loses a life; who fights without any dies.
  void starWar();
  // Groups that run into each other begin to fight.
  void checkGroupRect();
  // The nearest one of the other type that still has lives. It is told to come.
  autoBaseGroup* getNearestEnemyGroupByType(autoBaseGroup& group);
  int getGroupLifeTime(int tag) const { return lives_[std::size_t(tag - 1)]; }
  int delGroupLifeTime(int tag) { return --lives_[std::size_t(tag - 1)]; }

 private:
  static constexpr int kGroups = 10;
  void initGroup();

  std::vector<Ref<autoBaseGroup>> tableGroup_;
  std::array<int, kGroups> lives_{1, 2, 1, 3, 1, 4, 1, 2, 1, 2};
};
