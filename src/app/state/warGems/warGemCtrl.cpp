/*
 * Works out what the player's gems and seated heroes are worth, from the "warGems" records and the
 * configuration tables. Gems count through the holes of the panel. For heroes, the level of a hall
 * opens the seats of its sub-halls and sets the share of strength that counts; the heroes in open
 * seats are then summed by attribute. Both results meet in ofGems, which passes them on as player
 * bonuses. Requests about a filled hole or seat also send the gem or hero that the records show
 * there.
 */
#include "app/state/warGems/warGemCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/warGems/wargemResRead.h"

PLAYER_MODULE(warGemCtrl);
MODULE_OPERATION(warGemCtrl, getInlaidBonus);
MODULE_OPERATION(warGemCtrl, getSubHallBonus);

using warGemltCtrl::gemLevel;

namespace {

const ConfigTable gemLevels("warGemLevel"), subHalls("warGemSubHall"), heroSkills("heroSkill");

// Pairs a player bonus with the attribute id under which gems and sub-halls count it. Attributes
// without a pair here don't reach the player's bonuses through ofGems.
constexpr BonusId kAttributes[] = {
    {PlayerBonus::March, 72}, {PlayerBonus::Load, 73}, {PlayerBonus::Gathering, 76}};
// Gems and sub-halls both count per mille, so they are added first and turned into a fraction
// once: 50 from gems and 30 from sub-halls give 80 / 1000 = 0.08.
const FeatureEntry<BonusSource> ofGems({[](PlayerBonus bonus) {
  return addedBy(kAttributes, bonus, [](int attribute) {
    const warGemCtrl& gems = module<warGemCtrl>();
    double perMille = gems.getInlaidBonus(attribute);
    for (const Table::Entry& subHall : subHalls.rows())
      perMille += gems.getSubHallBonus(Value(subHall.key).integer(), attribute);
    return perMille / 1000;
  });
}});

Table gems(Key part) { return records("warGems")[part].table(); }

// The share of a seated hero's strength that counts. It grows with the level of the hall.
constexpr double kFirstRate = 0.1, kRatePerLevel = 0.01;
// What each level and each star add to a hero's strength, per mille.
constexpr double kPerHeroLevel = 2, kPerHeroStar = 15;

double roundedTenth(double value) { return std::round(value * 10) / 10; }

// Keeps one entry for each attribute: an amount for a known attrId is added to its entry, and a
// new attrId gets an entry of its own. That entry is a copy, so that later additions don't change
// the attribute passed in.
void add(List<HallAttribute>& sums, const HallAttribute& attribute) {
  for (HallAttribute sum : sums)
    if (sum.attrId() == attribute.attrId())
      return sum.attrValue(sum.attrValue() + attribute.attrValue());
  sums.push(attribute.table.copy());
}

}  // namespace

// ---- gems

int warGemCtrl::gemIn(const Table& panel, int lv, int idx) {
  return panel.byId(lv).table().byId(idx).integer();
}

Table warGemCtrl::getGemData() const { return records("warGems"); }
Table warGemCtrl::getGemPanel() const { return gems("panel"); }
Table warGemCtrl::getNewItems() const { return gems("new"); }
Table warGemCtrl::getNewUnlockedSubHall() const { return gems("newSubHalls"); }

List<GemStack> warGemCtrl::getGemBagList() const {
  std::vector<GemStack> stacks;
  for (const Table::Entry& gem : gems("bag"))
    stacks.emplace_back(Table{{"id", Value(gem.key).num()}, {"count", gem.value}});
  // Gems of equal level are ordered by id, so that 930103 and 930203 come before 930102, in this
  // order.
  std::ranges::stable_sort(stacks, [](const GemStack& a, const GemStack& b) {
    const int levelA = gemLevel(a.id()), levelB = gemLevel(b.id());
    return levelA != levelB ? levelA > levelB : a.id() < b.id();
  });
  return Table::listOf(stacks);
}

double warGemCtrl::getItemCount(GemId gemId) const { return gems("bag").byId(gemId).num(); }
int warGemCtrl::getGemListMax() const { return gemLevels.rows().count(); }

double warGemCtrl::getInlaidBonus(int attrId) const {
  double sum = 0;
  // Goes through the holes of all levels. Gems without an attribute of their own, such as
  // universal ones, have no GemBonus and add nothing.
  for (const Table::Entry& level : gems("panel"))
    for (const Table::Entry& hole : level.value.table())
      if (const auto bonus = wargemResRead::getAttrBuff(hole.value.integer());
          bonus && bonus->type() == attrId)
        sum += bonus->count();
  return sum;
}

void warGemCtrl::removeItemsByID(GemId gemId) { lookAt(gemId); }
// An empty id marks all gems as seen, so one note is enough. None is sent if there is nothing new.
void warGemCtrl::removeNewItems() {
  if (!getNewItems().isEmpty()) lookAt({});
}

// ---- the palace

int warGemCtrl::getSoulHallLv(int hallType) const {
  return gems("hallLevels")[std::to_string(hallType)].integer();
}

// A hall at level 5 gives 0.1 + 0.01 * 5 = 0.15. Even at level 0, a tenth of the strength counts.
double warGemCtrl::getHallConversionRate(int subHallType) const {
  return kFirstRate + kRatePerLevel * getSoulHallLv(wargemResRead::getSuperHallType(subHallType));
}

int warGemCtrl::openSeats(int subHallType) const {
  const int level = getSoulHallLv(wargemResRead::getSuperHallType(subHallType));
  int open = 0;
  // Stops at the first seat that needs a higher level, so the open seats are always the first
  // ones. With unlock levels 1, 3 and 5 for the first seats, a hall at level 4 has two open.
  while (open < kSeats && wargemResRead::getSubHallUnlockLevels(subHallType, open + 1) <= level)
    ++open;
  return open;
}

Table warGemCtrl::getSoulHallHerosBySubHallType(int subHallType) const {
  const Table heroes = gems("seats")[std::to_string(subHallType)].table();
  Table seats;
  // Empty seats are listed as 0 to keep each hero at the index of the seat. Locked seats are left
  // out, even if the records name a hero there, so such a hero adds no bonus either.
  for (int position = 1; position <= openSeats(subHallType); ++position)
    seats.push(heroes[position].num());
  return seats;
}

// Without the empty seats, an index in this list no longer tells the seat.
Table warGemCtrl::getHeroIdsInSubHall(int subHallType) const {
  Table ids;
  for (const Value& hero : getSoulHallHerosBySubHallType(subHallType).values())
    if (hero.num() > 0) ids.push(hero);
  return ids;
}

bool warGemCtrl::anyHeroInSoulHallHerosBySubHallType(int subHallType) const {
  return !getHeroIdsInSubHall(subHallType).isEmpty();
}

Table warGemCtrl::getHeroIdsInOtherSubHall(int subHallType) const {
  Table elsewhere;
  for (const Table::Entry& row : subHalls.rows()) {
    const int other = Value(row.key).integer();
    if (other == subHallType) continue;
    for (const Value& hero : getHeroIdsInSubHall(other).values()) elsewhere.set(hero.text(), other);
  }
  return elsewhere;
}

// A hero at level 50 with 4 stars has a strength of 2 * 50 + 15 * 4 = 160. An attribute with a
// share of 0.5 in a hall with a rate of 0.15 then gets 160 * 0.5 * 0.15 = 12. Each amount is
// rounded to a tenth before it is added, so a total is the sum of the rounded amounts. An unknown
// hero gives an empty list.
List<HallAttribute> warGemCtrl::calcuOneHeroWarAttr(int subHallType, HeroId heroId) const {
  List<HallAttribute> sums;
  const std::optional<Hero> hero = module<heroCtrl>().getHero(heroId);
  if (!hero) return sums;
  const double strength = kPerHeroLevel * hero->lv() + kPerHeroStar * hero->star();
  for (const Value& attribute : subHalls.value(subHallType, "attributes").table().values())
    add(sums, Table{{"attrId", attribute["id"]},
                    {"attrValue", roundedTenth(strength * attribute["share"].num() *
                                               getHallConversionRate(subHallType))}});
  return sums;
}

// Only skills that the sub-hall lists count, each with its amount per level times its level: 2 per
// level at level 3 gives 6. Unlike base strength, this depends neither on the conversion rate nor
// on rounding.
List<HallAttribute> warGemCtrl::calcuOneHeroBingFaAttr(int subHallType, HeroId heroId) const {
  List<HallAttribute> sums;
  const std::optional<Hero> hero = module<heroCtrl>().getHero(heroId);
  if (!hero) return sums;
  for (const Value& id :
       wargemResRead::filterUnvalidSkillId(subHallType, hero->getHeroAwakeSkillIdList()).values())
    add(sums,
        Table{{"attrId", heroSkills.value(id, "hallAttribute")},
              {"attrValue", heroSkills.value(id, "perLv").num() * hero->getAwakeSkillLv(id)}});
  return sums;
}

List<HallAttribute> warGemCtrl::getHeroBaseAttrAddtion(int subHallType, HeroId heroId) const {
  return calcuOneHeroWarAttr(subHallType, heroId);
}

List<HallAttribute> warGemCtrl::getHeroAwakeSkillAddtion(int subHallType, HeroId heroId) const {
  return calcuOneHeroBingFaAttr(subHallType, heroId);
}

// Strength and skills go into the same list, so an attribute that both raise appears once with the
// total.
List<HallAttribute> warGemCtrl::getSubHallAttrOverView(int subHallType) const {
  List<HallAttribute> sums;
  for (const Value& hero : getHeroIdsInSubHall(subHallType).values()) {
    for (const HallAttribute& base : getHeroBaseAttrAddtion(subHallType, hero)) add(sums, base);
    for (const HallAttribute& skill : getHeroAwakeSkillAddtion(subHallType, hero)) add(sums, skill);
  }
  return sums;
}

// Builds the whole overview of the sub-hall for one attribute. To show several attributes, take
// them from one overview.
double warGemCtrl::getSubHallBonus(int subHallType, int attrId) const {
  for (const HallAttribute& sum : getSubHallAttrOverView(subHallType))
    if (sum.attrId() == attrId) return sum.attrValue();
  return 0;
}

bool warGemCtrl::ifNewHallUnlocked(int hallType) const {
  const Table subs = wargemResRead::getAllSubHallType(hallType);
  return std::ranges::any_of(subs.values(),
                             [&](const Value& sub) { return gems("newSubHalls").has(sub.text()); });
}

// ---- requests

Request warGemCtrl::reqMergeInPanel(int lv, int idx) {
  return mergeInPanel(lv, idx, gemIn(gems("panel"), lv, idx));
}
Request warGemCtrl::ReqLevelUpGemInPanel(int lv, int idx, const Table& materials) {
  return levelUpInPanel(lv, idx, materials, gemIn(gems("panel"), lv, idx));
}
// Seats count from 1 here, as in the list of seats. The hero is looked up at the time of the call.
Request warGemCtrl::reqWarGemHallDisappointHero(int subHallType, int subHallPos) {
  return dismissHero(subHallType, subHallPos,
                     getSoulHallHerosBySubHallType(subHallType)[subHallPos].integer());
}
