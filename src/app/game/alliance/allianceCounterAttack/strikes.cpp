/*
 * Works out the goal and reward of a strike and orders strikes by that reward. sortedStrikes takes
 * the gold from strikeGoal, so the order agrees with the amounts on the screens.
 */
#include "app/game/alliance/allianceCounterAttack/strikes.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "app/common/language/i18n.h"
#include "app/state/allianceWorks/allianceCounterAttackltCtrl.h"

StrikeGoal strikeGoal(const StrikeRecord& strike) {
  StrikeGoal goal;
  // Both amounts are rounded down, so what is left to deal is a whole number too.
  goal.hurt = std::floor(
      module<allianceCounterAttackCtrl>().getTargetGoal(strike.nLostPower(), strike.cityLevel()));
  goal.achieved = std::floor(strike.nAchieveHurt());
  // The gold depends on the whole goal, not on the damage dealt so far.
  goal.gold = allianceCounterAttackltCtrl::getRewardsData(goal.hurt).goldRewards();
  return goal;
}

std::vector<StrikeRecord> sortedStrikes(const Table& strikes) {
  struct Ranked {
    std::tuple<double, double> place;
    StrikeRecord strike;
  };
  std::vector<Ranked> ranked;
  for (const auto& [uid, value] : strikes) {
    StrikeRecord strike = value;
    // Negated so that the smallest place is the highest gold: (-500, -20) comes before (-500,
    // -10), and both come before (-300, -90).
    ranked.push_back({{-strikeGoal(strike).gold, -strike.nUpdateTime()}, strike});
  }
  std::stable_sort(ranked.begin(), ranked.end(),
                   [](const Ranked& a, const Ranked& b) { return a.place < b.place; });
  std::vector<StrikeRecord> sorted;
  for (const Ranked& entry : ranked) sorted.push_back(entry.strike);
  return sorted;
}

std::string strikerName(const StrikeRecord& strike) {
  if (strike.strAbbr().empty()) return strike.strName();
  return i18n("common_text_186", {{"abbr", strike.strAbbr()}, {"name", strike.strName()}});
}
