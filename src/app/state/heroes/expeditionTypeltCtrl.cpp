#include "app/state/heroes/expeditionTypeltCtrl.h"

#include <algorithm>
#include <vector>

Table expeditionTypeltCtrl::sortHeros(int expType, const List<Hero>& heroes) {
  std::vector<Hero> sorted;
  for (const Hero& hero : heroes) sorted.push_back(hero);
  std::ranges::stable_sort(sorted, std::greater(), &Hero::getCombat);
  Table ids;
  for (const Hero& hero : sorted) ids.push(hero.id());
  return ids;
}
