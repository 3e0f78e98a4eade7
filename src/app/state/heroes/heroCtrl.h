// The player's heroes.
#pragma once

#include <optional>

#include "app/state/base/playerModule.h"

struct Hero : Record {
  RECORD(Hero)
  FIELD(int, id)
  FIELD(int, lv)
  FIELD(int, star)
  FIELD(int, state)  // gHeroStatus
  int getHeroId() const { return id(); }
  int getHeroLevel() const { return lv(); }
  int getHeroStar() const { return star(); }
  double getCombat() const;  // power
  // The skills that he has by being awakened, [{id, lv}].
  Table getHeroAwakeSkillList() const;
  Table getHeroAwakeSkillIdList() const;
  int getAwakeSkillLv(const Value& skillId) const;  // 0 for one that he lacks
};

class heroCtrl : public PlayerModule {
 public:
  // The player's heroes, the strongest first.
  List<Hero> getAllHeros() const;
  std::optional<Hero> getHero(const Value& heroId) const;
  // For callers that ask the manager of the heroes.
  const heroCtrl& getHeroMgr() const { return *this; }
  // What the skills of those heroes, ids, add to a buff, as a fraction.
  double getSkillBonus(const Table& heroIds, int buff) const;
  // The hero who guards the city in that place, 1 or 2; nothing when it is free.
  std::optional<int> getGarrionHero(int slot) const;
};
