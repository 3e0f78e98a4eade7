#include "app/state/heroes/heroAppointCtrl.h"

PLAYER_MODULE(heroAppointCtrl);

std::optional<int> heroAppointCtrl::getGarrionHero(int slot) const {
  return module<heroCtrl>().getGarrionHero(slot);
}

std::optional<HeroChoice> heroAppointCtrl::getHeroData(HeroId heroId) const {
  const std::optional<Hero> hero = module<heroCtrl>().getHero(heroId);
  return hero ? std::optional<HeroChoice>(hero->table.deepCopy()) : std::nullopt;
}
