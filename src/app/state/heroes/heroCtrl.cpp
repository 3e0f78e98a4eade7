#include "app/state/heroes/heroCtrl.h"

#include <algorithm>

#include "app/constdef/player/buffDef.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/heroes/heroSkillltCtrl.h"

PLAYER_MODULE(heroCtrl);

namespace {

// Bonuses that heroes give the city wherever they are. All others apply only to the army that they
// lead.
constexpr BonusId kForCity[] = {{PlayerBonus::Building, gBuffEffect::BUILD_SPEED_BOOST},
                                {PlayerBonus::Research, gBuffEffect::RESEARCH_SPEED_BOOST},
                                {PlayerBonus::Healing, gBuffEffect::CURE_SOLDIER_SPEED_BOOST}};
const FeatureEntry<BonusSource> ofHeroes({[](PlayerBonus bonus) {
  return addedBy(kForCity, bonus, [](int buff) {
    Table ids;
    for (const Hero& hero : module<heroCtrl>().getAllHeros()) ids.push(hero.id());
    return module<heroCtrl>().getSkillBonus(ids, buff);
  });
}});

}  // namespace

double Hero::getCombat() const {
  return heroRead::getBasePower(id()) * (1 + 0.1 * lv()) * (1 + 0.25 * star());
}

Table Hero::getHeroAwakeSkillList() const { return heroRead::getAwakenSkillArray(id()); }

Table Hero::getHeroAwakeSkillIdList() const {
  Table ids;
  for (const Value& skill : getHeroAwakeSkillList().values()) ids.push(skill["id"]);
  return ids;
}

int Hero::getAwakeSkillLv(SkillId skillId) const {
  for (const Value& skill : getHeroAwakeSkillList().values())
    if (skill["id"].num() == skillId.num()) return skill["lv"].integer();
  return 0;
}

List<Hero> heroCtrl::getAllHeros() const {
  std::vector<Hero> sorted;
  for (const Table::Entry& e : records("heroes")["heroes"].table()) sorted.emplace_back(e.value);
  std::ranges::stable_sort(sorted, std::greater(), &Hero::getCombat);
  return Table::listOf(sorted);
}

std::optional<Hero> heroCtrl::getHero(HeroId heroId) const {
  Value hero = records("heroes")["heroes"].table().byId(heroId);
  return hero.isTable() ? std::optional<Hero>(hero) : std::nullopt;
}

double heroCtrl::getSkillBonus(const Table& heroIds, int buff) const {
  double share = 0;
  for (const Value& id : heroIds.values())
    if (const auto hero = getHero(id))
      share +=
          heroSkillltCtrl::getBonus(
              heroSkillltCtrl::generateFullHeroSkillList(id.integer(), hero->star()).table, buff) +
          heroSkillltCtrl::getBonus(hero->getHeroAwakeSkillList(), buff);
  return share;
}

bool heroCtrl::isForCity(int buff) {
  return std::ranges::find(kForCity, buff, &BonusId::id) != std::end(kForCity);
}

Table heroCtrl::getHeroesOut() const {
  Table out;
  for (const HeroesOut* heroes : FeatureEntry<HeroesOut>::all()) out.merge(heroes->getIds());
  return out;
}

// The strongest heroes at home replace guards who are out with an army.
std::optional<int> heroCtrl::getGarrionHero(int slot) const {
  const Table out = getHeroesOut();
  std::vector<int> guards;
  const auto add = [&](HeroId id) {
    const bool isThere = std::ranges::find(guards, id.integer()) != guards.end();
    if (!isThere && getHero(id) && !out.byId(id).isTrue()) guards.push_back(id.integer());
  };
  for (const Value& id : records("heroes")["garrison"].table().values()) add(id);
  for (const Hero& hero : getAllHeros()) add(hero.id());
  return slot >= 1 && slot <= int(guards.size()) ? std::optional(guards[std::size_t(slot - 1)])
                                                 : std::nullopt;
}
