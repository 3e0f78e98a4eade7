/*
 * Builds the choice for a seat in one pass over the player's heroes. The present hero is noted,
 * heroes of this sub-hall and those who aren't war heroes are skipped, and the rest get their
 * attributes, which the final sort adds up. The first hero after sorting is preselected.
 */
#include "app/game/items/gemPalace/hallHero.h"

#include <algorithm>
#include <tuple>

#include "app/common/language/i18n.h"
#include "app/constdef/player/heroDef.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/warGems/wargemResRead.h"

namespace {

double totalOf(const HallHero& hero) {
  double total = 0;
  for (const HallAttribute& base : hero.HeroAttrList()) total += base.attrValue();
  for (const HallAttribute& skill : hero.HeroSkillAttrList()) total += skill.attrValue();
  return total;
}

}  // namespace

HallHeroChoice heroesForSeat(int subHallType, int subHallPos, int currentHero) {
  const warGemCtrl& gems = module<warGemCtrl>();
  const Table seated = gems.getHeroIdsInSubHall(subHallType);
  const Table elsewhere = gems.getHeroIdsInOtherSubHall(subHallType);
  HallHeroChoice choice = Table{{"title", i18n("hero_assign_title_01")},
                                {"subHallType", subHallType},
                                {"subHallPos", subHallPos}};
  std::vector<HallHero> heroes;
  for (const Hero& own : module<heroCtrl>().getHeroMgr().getAllHeros()) {
    const int id = own.getHeroId();
    const Table skills =
        wargemResRead::filterUnvalidSkillId(subHallType, own.getHeroAwakeSkillIdList());
    HallHero hero = Table{{"heroId", id}, {"lv", own.lv()}, {"star", own.star()}};
    hero.isAppointed(elsewhere.has(std::to_string(id)));
    // `elsewhere` maps a hero's id, as text, to the sub-hall where that hero sits.
    if (hero.isAppointed()) hero.currSubHallType(elsewhere[std::to_string(id)].integer());
    hero.isRecommended(!skills.isEmpty());
    hero.HeroSkillIds(skills);
    // Must precede the skip below, since the present hero sits in this sub-hall and doesn't reach
    // the list.
    if (id == currentHero) choice.oldHeroData(hero);
    const bool sitsHere = std::ranges::any_of(
        seated.values(), [id](const Value& other) { return other.num() == id; });
    if (sitsHere || heroRead::getHeroType(id) != gHeroType::HERO_WAR) continue;
    hero.HeroAttrList(gems.calcuOneHeroWarAttr(subHallType, id));
    hero.HeroSkillAttrList(gems.calcuOneHeroBingFaAttr(subHallType, id));
    heroes.push_back(hero);
  }
  std::ranges::stable_sort(heroes, std::less(), [](const HallHero& hero) {
    // False sorts before true, and the negated total puts larger sums first: a free, recommended
    // hero with 12 precedes a free one without recommendation and with 40. Ties keep the manager's
    // order.
    return std::tuple(hero.isAppointed(), !hero.isRecommended(), -totalOf(hero));
  });
  choice.heroDataList(Table::listOf(heroes));
  if (!heroes.empty()) choice.selectedHeroData(heroes.front());
  return choice;
}
