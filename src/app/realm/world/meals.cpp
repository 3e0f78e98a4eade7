// The food that the troops eat, at home and on the march.

#include <algorithm>
#include <cmath>

#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/marchEnd.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/cityBase.h"

namespace {

// If there is too little food, the army eats all of it and goes on without.
void feedArmy(double food) {
  playerGoods::pay(gIDDef::FOOD, std::min(food, playerGoods::count(gIDDef::FOOD)));
}

const Rule feed(cityBase::eat, [](double count) -> Answer {
  feedArmy(count);
  return {};
});

// At each full hour, the troops that exist at that time eat, even while the player is away.
const FeatureEntry<MarchSeason> meals({[](double time) {
  constexpr double kHour = 3600;
  Table city = records("city");
  const double hour = std::floor(time / kHour), before = city["mealHour"].num();
  if (hour <= before) return;
  city.set("mealHour", hour);
  if (before > 0) feedArmy((hour - before) * std::ceil(module<armyCtrl>().getTotalArmyCostFood()));
}});

}  // namespace
