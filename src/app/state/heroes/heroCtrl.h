// The player's heroes.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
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
  int getAwakeSkillLv(SkillId skillId) const;  // 0 for one that he lacks
};

// The player's heroes who lead armies out of the city: {id: true}, from whoever sends them.
struct HeroesOut {
  Table (*getIds)();
};

class heroCtrl : public PlayerModule {
 public:
  // The player's heroes, the strongest first.
  List<Hero> getAllHeros() const;
  std::optional<Hero> getHero(HeroId heroId) const;
  // For callers that ask the manager of the heroes.
  const heroCtrl& getHeroMgr() const { return *this; }
  // What the skills of those heroes, ids, add to a buff, as a fraction.
  double getSkillBonus(const Table& heroIds, int buff) const;
  // Whether heroes raise it for the city, wherever they are, and not for the army that they lead.
  static bool isForCity(int buff);
  // A hero leads one army at a time: {id: true} of those who are out.
  Table getHeroesOut() const;
  // The hero who guards the city in that place, 1 or 2; nothing when too few are at home.
  std::optional<int> getGarrionHero(int slot) const;
};
