// Bonuses that speed up the player's work, increase what they have and lower their costs.
// Research, buffs, the alliance and others each register what they add:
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
  // ---- what becomes faster
  Building,
  Research,
  Training,
  TrapBuilding,
  Healing,
  Stamina,
  March,
  MarchOnMonster,  // on top of March; so is RallyMarch
  RallyMarch,
  Gathering,
  GoldGathering,  // on top of Gathering; so are the four below
  FoodGathering,
  WoodGathering,
  IronGathering,
  MithrilGathering,
  // ---- what increases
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
  // ---- what decreases
  ArmyFood,
  BuildingCosts,
};

struct BonusSource {
  double (*share)(PlayerBonus bonus);  // 0.05 is 5 %
};

// What all sources together add: 0.05 is 5 %.
double bonusOf(PlayerBonus bonus);

inline double hurriedTime(double seconds, PlayerBonus bonus) {
  return seconds / (1 + bonusOf(bonus));
}
// Calls `refresh` when bonuses change, for a screen whose figures include them. A bonus may begin
// or end while the screen is open, such as that of a dress, a buff, VIP time, a boosted building or
// a technology.
void followBonuses(View& screen, Fn<void()> refresh);
// Returns a cost list (id, count, …) with each resource reduced by `share`. Items don't get
// cheaper.
Table reducedCosts(const Table& costList, double share);

// Connects a bonus with the id that its source uses for it, such as the id of a buff.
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
