// A hero whom the player may appoint to a seat of the gem palace.
#pragma once

#include "app/state/warGems/warGemCtrl.h"

struct HallHero : Record {
  RECORD(HallHero)
  FIELD(int, heroId)
  FIELD(int, lv)
  FIELD(int, star)
  FIELD(bool, isAppointed)  // in another sub-hall
  FIELD(std::optional<int>, currSubHallType)
  FIELD(bool, isRecommended)  // one of his awakened skills counts here
  FIELD(List<HallAttribute>, HeroAttrList)
  FIELD(List<HallAttribute>, HeroSkillAttrList)
  FIELD(Table, HeroSkillIds)
};

// What the choice of a hero is made from.
struct HallHeroChoice : Record {
  RECORD(HallHeroChoice)
  FIELD(std::string, title)
  FIELD(int, subHallType)
  FIELD(int, subHallPos)
  FIELD(List<HallHero>, heroDataList)
  FIELD(HallHero, selectedHeroData)
  FIELD(HallHero, oldHeroData)  // who sits there now, without an id for nobody
};

// The heroes for a seat where that one sits, 0 for nobody: the free ones first, then those whose
// skills count, then those who bring most.
HallHeroChoice heroesForSeat(int subHallType, int subHallPos, int currentHero);
