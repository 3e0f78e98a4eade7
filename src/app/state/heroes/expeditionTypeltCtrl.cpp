#include "app/state/heroes/expeditionTypeltCtrl.h"

#include <algorithm>
#include <tuple>
#include <vector>

#include "app/constdef/player/heroDef.h"
#include "app/state/heroes/heroRead.h"

// War heroes come first: the others add little to an army, however strong they are.
Table expeditionTypeltCtrl::sortHeros(int expType, const List<Hero>& heroes) {
  std::vector<Hero> sorted;
  for (const Hero& hero : heroes) sorted.push_back(hero);
  std::ranges::stable_sort(sorted, {}, [](const Hero& hero) {
    return std::tuple(heroRead::getHeroType(hero.id()) != gHeroType::HERO_WAR, -hero.getCombat());
  });
  Table ids;
  for (const Hero& hero : sorted) ids.push(hero.id());
  return ids;
}
