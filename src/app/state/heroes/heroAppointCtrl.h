// The posts of the player's heroes, and the heroes to choose from for a post.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/heroes/heroCtrl.h"

// A hero in a list of those who can be chosen.
struct HeroChoice : Hero {
  using Hero::Hero;
  FIELD(int, order)  // the place that the hero holds, 0 for none
  FIELD(bool, isRecommended)
};

class heroAppointCtrl : public PlayerModule {
 public:
  // The hero who guards the city in that place, 1 or 2; nothing when it is free.
  std::optional<int> getGarrionHero(int slot) const;
  // A copy that the caller may change; nothing for a hero that the player doesn't have.
  std::optional<HeroChoice> getHeroData(HeroId heroId) const;
};
