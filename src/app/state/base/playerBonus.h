// What hurries the player's works, enlarges what he has and lowers his costs. Research, buffs, the
// alliance and others each enter what they add:
//
//   constexpr BonusId kBuffs[] = {{PlayerBonus::March, 25}};
//   const FeatureEntry<BonusSource> ofLand({[](PlayerBonus bonus) {
//     return addedBy(kBuffs, bonus, [](int id) { return buff(id) / 1000; });
//   }});
//
//   const double seconds = hurriedTime(600, PlayerBonus::Building);
#pragma once

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"
#include "engine/scene/view.h"

enum class PlayerBonus {
  // ---- how much faster
  Building,
  Research,
  Training,
  TrapBuilding,
  Healing,
  Stamina,
  March,
  MarchOnMonster,  // besides March, and likewise
  RallyMarch,
  Gathering,
  GoldGathering,  // besides Gathering, and likewise
  FoodGathering,
  WoodGathering,
  IronGathering,
  MithrilGathering,
  // ---- how much more
  FoodOutput,
  WoodOutput,
  IronOutput,
  MithrilOutput,
  CrystalOutput,
  Load,
  MarchSize,
  RallySize,
  Reinforcements,
  Beds,
  TrapRoom,
  SafeStores,
  WallDefence,
  TimeSavedByAllies,
  // ---- how much less
  ArmyFood,
  BuildingCosts,
};

struct BonusSource {
  double (*share)(PlayerBonus bonus);  // 0.05 is 5 %
};

// The sum of all sources, a share.
double bonusOf(PlayerBonus bonus);

inline double hurriedTime(double seconds, PlayerBonus bonus) {
  return seconds / (1 + bonusOf(bonus));
}
// For a screen whose figures hold a bonus: one may begin or end while it is open, such as that of a
// look, a buff, VIP time, a boosted building or a research.
void followBonuses(View& screen, Fn<void()> refresh);
// A cost, a list that reads id, count, …, with less of each resource; items aren't cheaper.
Table reducedCosts(const Table& costList, double share);

// Something of a source's own that adds to a bonus.
struct BonusId {
  PlayerBonus bonus;
  int id;
};
template <std::size_t N, class F>
double addedBy(const BonusId (&ids)[N], PlayerBonus bonus, F&& shareOf) {
  double share = 0;
  for (const BonusId& one : ids)
    if (one.bonus == bonus) share += shareOf(one.id);
  return share;
}
