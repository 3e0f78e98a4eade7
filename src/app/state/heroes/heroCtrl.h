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
  // The skills that awakening gives the hero, [{id, lv}].
  Table getHeroAwakeSkillList() const;
  Table getHeroAwakeSkillIdList() const;
  int getAwakeSkillLv(SkillId skillId) const;  // 0 without that skill
};

// Reports the player's heroes who lead armies outside the city, {id: true}. Registered by each
// feature that sends heroes out.
struct HeroesOut {
  Table (*getIds)();
};

class heroCtrl : public PlayerModule {
 public:
  // The player's heroes, the strongest first.
  List<Hero> getAllHeros() const;
  std::optional<Hero> getHero(HeroId heroId) const;
  // For callers that expect a separate hero manager.
  const heroCtrl& getHeroMgr() const { return *this; }
  // What the skills of the heroes with these ids add to a buff, as a fraction.
  double getSkillBonus(const Table& heroIds, int buff) const;
  // Whether heroes raise the buff for the city, wherever they are, instead of for the army that
  // they lead.
  static bool isForCity(int buff);
  // The heroes who are out, {id: true}. A hero leads one army at a time.
  Table getHeroesOut() const;
  // The hero who guards the city in place `slot`, 1 or 2; nothing if too few heroes are at home.
  std::optional<int> getGarrionHero(int slot) const;
};
