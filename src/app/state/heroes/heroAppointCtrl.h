// The posts of the player's heroes, and the heroes to choose from for a post.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/heroes/heroCtrl.h"

struct HeroChoice : Hero {
  using Hero::Hero;
  FIELD(int, order)  // the place for which the hero is chosen at present; 0 for none
  FIELD(bool, isRecommended)
};

class heroAppointCtrl : public PlayerModule {
 public:
  // The hero who guards the city in place `slot`, 1 or 2; nothing if too few heroes are at home.
  std::optional<int> getGarrionHero(int slot) const;
  // A copy that the caller may change; nothing for a hero that the player doesn't have.
  std::optional<HeroChoice> getHeroData(HeroId heroId) const;
};
