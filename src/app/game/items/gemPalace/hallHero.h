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
  FIELD(bool, isRecommended)  // one of the hero's awakened skills counts here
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
  FIELD(HallHero, oldHeroData)  // the hero in the seat now; without an id if it is free
};

// The heroes to choose from for a seat that `currentHero` holds, 0 for a free seat: heroes without
// a seat elsewhere first, then those whose skills count, then those who add most.
HallHeroChoice heroesForSeat(int subHallType, int subHallPos, int currentHero);
