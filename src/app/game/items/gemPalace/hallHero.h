// A hero whom the player may appoint to a seat of the gem palace.
#pragma once

#include "app/state/warGems/warGemCtrl.h"

struct HallHero : Record {
  RECORD(HallHero)
  FIELD(int, heroId)
  FIELD(int, lv)
  FIELD(int, star)
  FIELD(bool, isAppointed)  // the hero has a seat in another sub-hall
  FIELD(std::optional<int>, currSubHallType)
  FIELD(bool, isRecommended)  // an awakened skill of the hero counts in this sub-hall
  FIELD(List<HallAttribute>, HeroAttrList)
  FIELD(List<HallAttribute>, HeroSkillAttrList)
  FIELD(Table, HeroSkillIds)
};

// The data for choosing the hero of a seat.
struct HallHeroChoice : Record {
  RECORD(HallHeroChoice)
  FIELD(std::string, title)
  FIELD(int, subHallType)
  FIELD(int, subHallPos)
  FIELD(List<HallHero>, heroDataList)
  FIELD(HallHero, selectedHeroData)
  FIELD(HallHero, oldHeroData)  // the seat's present hero; without an id if the seat is free
};

// Returns the heroes that the player can choose for a seat. `currentHero` is the seat's present
// hero, 0 if the seat is free. Heroes without another seat come first, then those whose skills
// count, then those who add most.
HallHeroChoice heroesForSeat(int subHallType, int subHallPos, int currentHero);
