#include "app/state/warGems/warGemCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/constdef/city/buildDef.h"
#include "app/constdef/player/heroDef.h"
#include "app/constdef/player/warGemDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/putOff.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/system/digest.h"

PLAYER_MODULE(warGemCtrl);
MODULE_OPERATION(warGemCtrl, getInlaidBonus);
MODULE_OPERATION(warGemCtrl, getSubHallBonus);

using warGemltCtrl::gemLevel;

namespace {

const ConfigTable gemLevels("warGemLevel"), subHalls("warGemSubHall"), heroSkills("heroSkill");

constexpr BonusId kAttributes[] = {
    {PlayerBonus::March, 72}, {PlayerBonus::Load, 73}, {PlayerBonus::Gathering, 76}};
const FeatureEntry<BonusSource> ofGems({[](PlayerBonus bonus) {
  return addedBy(kAttributes, bonus, [](int attribute) {
    return module<warGemCtrl>().getInlaidBonus(attribute) / 1000;
  });
}});

constexpr int kSeats = 6;
// A seated hero counts with a share of his strength, which grows with the hall.
constexpr double kFirstRate = 0.1, kRatePerLevel = 0.01;
// That strength, per mille.
constexpr double kPerHeroLevel = 2, kPerHeroStar = 15;

double roundedTenth(double value) { return std::round(value * 10) / 10; }

void add(List<HallAttribute>& sums, const HallAttribute& attribute) {
  for (HallAttribute sum : sums)
    if (sum.attrId() == attribute.attrId())
      return sum.attrValue(sum.attrValue() + attribute.attrValue());
  sums.push(attribute.table.copy());
}

int warLevel() {
  return buildLogic::transformBuildLvToWarLv(playerCity().getBuildMaxLv(BUILDID::MIRACLE));
}

std::string_view openGemChest(const Value& itemId, double count, const Value&) {
  auto [fixed, random] = backpackltCtrl::getResultGroup(itemId);
  auto gain = [](const Value& gems, double times) {
    module<warGemCtrl>().addGem(gems["itemID"].integer(), gems["num"].num() * times);
  };
  for (const Table::Entry& gems : fixed) gain(gems.value, count);
  std::vector<Value> choices;
  for (const Table::Entry& gems : random) choices.push_back(gems.value);
  for (int i = 0; i < count && !choices.empty(); ++i)
    gain(choices[std::size_t(Random::whole(0, int(choices.size()) - 1))], 1);
  return gErrDef::Err_None;
}

const FeatureEntry<ItemEffect> gemChest({gItemEffectDef::WAR_GEM, &openGemChest});

}  // namespace

warGemCtrl::warGemCtrl() : data_(realm("warGems")) {
  bag_ = data_["bag"].table();
  panel_ = data_["panel"].table();
  newGems_ = data_["new"].table();
  hallLevels_ = data_["hallLevels"].table();
  seats_ = data_["seats"].table();
  newSubHalls_ = data_["newSubHalls"].table();
}

// ---- gems

int warGemCtrl::gemIn(const Table& panel, int lv, int idx) {
  return panel.byId(lv).table().byId(idx).integer();
}

int warGemCtrl::getGemInHole(int lv, int idx) const { return gemIn(panel_, lv, idx); }

List<GemStack> warGemCtrl::getGemBagList() const {
  std::vector<GemStack> stacks;
  for (const Table::Entry& gem : bag_)
    stacks.emplace_back(Table{{"id", Value(gem.key).num()}, {"count", gem.value}});
  std::ranges::stable_sort(stacks, [](const GemStack& a, const GemStack& b) {
    const int levelA = gemLevel(a.id()), levelB = gemLevel(b.id());
    return levelA != levelB ? levelA > levelB : a.id() < b.id();
  });
  return Table::listOf(stacks);
}

double warGemCtrl::getItemCount(const Value& gemId) const { return bag_.byId(gemId).num(); }
int warGemCtrl::getGemListMax() const { return gemLevels.rows().count(); }

void warGemCtrl::changeBag(int gemId, double count) {
  const std::string key = std::to_string(gemId);
  const double left = getItemCount(gemId) + count;
  bag_.set(key, left > 0 ? Value(left) : Value());
  if (left <= 0) newGems_.set(key, {});
}

void warGemCtrl::addGem(int gemId, double count) {
  changeBag(gemId, count);
  newGems_.set(std::to_string(gemId), true);
  announce("MESSAGE_UI_WARGEM_DATA_BAG");
}

double warGemCtrl::getInlaidBonus(const Value& attrId) const {
  double sum = 0;
  for (const Table::Entry& level : panel_)
    for (const Table::Entry& hole : level.value.table())
      if (const auto bonus = wargemResRead::getAttrBuff(hole.value.integer());
          bonus && bonus->type() == attrId.num())
        sum += bonus->count();
  return sum;
}

void warGemCtrl::removeItemsByID(const Value& gemId) {
  newGems_.set(gemId.text(), {});
  announce("MESSAGE_UI_WARGEM_DATA_NEW_REMOVE_BAG");
}

void warGemCtrl::removeNewItems() {
  newGems_.clear();
  announce("MESSAGE_UI_WARGEM_DATA_NEW_REMOVE_BAG");
}

void warGemCtrl::putIntoHole(int lv, int idx, int gemId) {
  const std::string level = std::to_string(lv);
  if (!panel_.has(level)) panel_.set(level, Table());
  panel_[level].table().set(std::to_string(idx), gemId);
  raiseHalls();
  announce("MESSAGE_UI_WARGEM_DATA_INLAY");
}

// Why a gem of the bag can't go into that hole.
std::string_view warGemCtrl::refusalOf(int gemId, int lv, int idx) const {
  if (getItemCount(gemId) < 1) return gErrDef::Err_ITEM_NOT_REACH;
  if (lv > warLevel()) return gErrDef::Err_CONDITION_NOT_REACH;
  if (!warGemltCtrl::fitsHole(gemId, warGemltCtrl::getGemHoleColor(lv, idx)))
    return gErrDef::Err_ILLEGAL_PARAMS;
  return gErrDef::Err_None;
}

Request warGemCtrl::reqMountInPanel(int gemId, int lv, int idx) {
  return putOff("warGemCtrl.reqMountInPanel", std::tie(gemId, lv, idx),
                [this](int gemId, int lv, int idx) {
                  std::string_view error = refusalOf(gemId, lv, idx);
                  if (getGemInHole(lv, idx) != 0) error = gErrDef::Err_ILLEGAL_PARAMS;
                  if (error == gErrDef::Err_None) {
                    changeBag(gemId, -1);
                    putIntoHole(lv, idx, gemId);
                    announce("MESSAGE_UI_WARGEM_DATA_BAG");
                  }
                  answer("MESSAGE_UI_WARGEM_MOUNT_RSP", {{"err", error}});
                });
}

Request warGemCtrl::reqDismountFromPanel(int lv, int idx) {
  return putOff("warGemCtrl.reqDismountFromPanel", std::tie(lv, idx), [this](int lv, int idx) {
    const int gem = getGemInHole(lv, idx);
    if (gem != 0) {
      putIntoHole(lv, idx, 0);
      changeBag(gem, 1);
      announce("MESSAGE_UI_WARGEM_DATA_BAG");
    }
    answer("MESSAGE_UI_WARGEM_DISMOUNT_RSP",
           {{"err", gem != 0 ? gErrDef::Err_None : gErrDef::Err_ILLEGAL_PARAMS}});
  });
}

Request warGemCtrl::ReqReplaceToPanel(int lv, int idx, int gemId) {
  return putOff("warGemCtrl.ReqReplaceToPanel", std::tie(lv, idx, gemId),
                [this](int lv, int idx, int gemId) {
                  const int old = getGemInHole(lv, idx);
                  const std::string_view error =
                      old == 0 ? gErrDef::Err_ILLEGAL_PARAMS : refusalOf(gemId, lv, idx);
                  if (error == gErrDef::Err_None) {
                    changeBag(gemId, -1);
                    changeBag(old, 1);
                    putIntoHole(lv, idx, gemId);
                    announce("MESSAGE_UI_WARGEM_DATA_BAG");
                  }
                  answer("MESSAGE_UI_WARGEM_REPLACE_RSP", {{"err", error}});
                });
}

// ---- merging and levelling

void warGemCtrl::mergeInBag(int toMid, double most) {
  double times = most;
  const List<GemStack> materials = warGemltCtrl::getGemMaterialList(toMid);
  if (materials.size() == 0) times = 0;
  for (const GemStack& material : materials)
    times = std::min(times, std::floor(getItemCount(material.id()) / material.count()));
  if (times >= 1) {
    for (const GemStack& material : materials) changeBag(material.id(), -material.count() * times);
    addGem(toMid, times);
  }
  answer("MESSAGE_UI_WARGEM_MERGE_RSP",
         {{"err", times >= 1 ? gErrDef::Err_None : gErrDef::Err_ITEM_NOT_REACH}});
}

Request warGemCtrl::reqMergeInBag(int toMid) {
  return putOff("warGemCtrl.reqMergeInBag", std::tie(toMid),
                [this](int toMid) { mergeInBag(toMid, 1); });
}
Request warGemCtrl::reqMergeAllInBag(int toMid) {
  return putOff("warGemCtrl.reqMergeAllInBag", std::tie(toMid),
                [this](int toMid) { mergeInBag(toMid, WAR_GEM_BAG_CELL_OVERLAP_MAX); });
}

// The gem in the hole is one of those that are merged.
Request warGemCtrl::reqMergeInPanel(int lv, int idx) {
  return putOff("warGemCtrl.reqMergeInPanel", std::tie(lv, idx), [this](int lv, int idx) {
    const int gem = getGemInHole(lv, idx), merged = warGemltCtrl::getGemMaterialIDAfterMerge(gem);
    const int fromBag = warGemltCtrl::getGemMaterialCount(merged, gem) - 1;
    const bool isPossible = merged != 0 && getItemCount(gem) >= fromBag;
    if (isPossible) {
      changeBag(gem, -fromBag);
      putIntoHole(lv, idx, merged);
      announce("MESSAGE_UI_WARGEM_DATA_BAG");
    }
    answer("MESSAGE_UI_WARGEM_MERGE_RSP",
           {{"err", isPossible ? gErrDef::Err_None : gErrDef::Err_ITEM_NOT_REACH}});
  });
}

Request warGemCtrl::ReqLevelUpGemInPanel(int lv, int idx, const Table& materials) {
  return putOff(
      "warGemCtrl.ReqLevelUpGemInPanel", std::tie(lv, idx, materials),
      [this](int lv, int idx, const Table& materials) {
        const int gem = getGemInHole(lv, idx), next = warGemltCtrl::getGemMaterialIDAfterMerge(gem);
        double worth = wargemResRead::getWarStoneLevelUpStoneCount(gemLevel(gem));
        bool isOwned = next != 0;
        for (int i = 1; i < materials.size(); i += 2) {
          const double count = materials[i + 1].num();
          isOwned &= count > 0 && getItemCount(materials[i]) >= count;
          worth +=
              count * wargemResRead::getWarStoneLevelUpStoneCount(gemLevel(materials[i].integer()));
        }
        if (!isOwned) return answer({{"err", gErrDef::Err_ITEM_NOT_REACH}});
        if (worth != wargemResRead::getWarStoneLevelUpStoneCount(gemLevel(next)))
          return answer({{"err", gErrDef::Err_ILLEGAL_PARAMS}});
        for (int i = 1; i < materials.size(); i += 2)
          changeBag(materials[i].integer(), -materials[i + 1].num());
        putIntoHole(lv, idx, next);
        announce("MESSAGE_UI_WARGEM_DATA_BAG");
        answer();
      });
}

// ---- the palace

int warGemCtrl::getSoulHallLv(int hallType) const {
  return hallLevels_[std::to_string(hallType)].integer();
}

double warGemCtrl::getHallConversionRate(int subHallType) const {
  return kFirstRate + kRatePerLevel * getSoulHallLv(wargemResRead::getSuperHallType(subHallType));
}

int warGemCtrl::openSeats(int subHallType) const {
  const int level = getSoulHallLv(wargemResRead::getSuperHallType(subHallType));
  int open = 0;
  while (open < kSeats && wargemResRead::getSubHallUnlockLevels(subHallType, open + 1) <= level)
    ++open;
  return open;
}

// A hall has the highest level that the gems in the holes of its colour have made together.
void warGemCtrl::raiseHalls() {
  for (const HolePlace& place : wargemResRead::getWarStonePlaceCfg()) {
    const auto hall = wargemResRead::getSoulHallTypeByColor(place.color());
    if (!hall) continue;
    int level = 0;
    for (const GemHole& hole : place.data())
      level += gemLevel(getGemInHole(hole.castleLv(), hole.idx()));
    if (level <= getSoulHallLv(*hall)) continue;
    std::vector<std::pair<int, int>> before;
    for (const Value& sub : wargemResRead::getAllSubHallType(*hall).values())
      before.emplace_back(sub.integer(), openSeats(sub.integer()));
    hallLevels_.set(std::to_string(*hall), level);
    for (auto [sub, seats] : before)
      if (openSeats(sub) > seats) newSubHalls_.set(std::to_string(sub), true);
    announce("MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE");
    announce("MESSAGE_UI_WARGEM_SOULHALL_NEW_POINT");
  }
}

Table warGemCtrl::getSoulHallHerosBySubHallType(int subHallType) const {
  const Table heroes = seats_[std::to_string(subHallType)].table();
  Table seats;
  for (int position = 1; position <= openSeats(subHallType); ++position)
    seats.push(heroes[position].num());
  return seats;
}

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

List<HallAttribute> warGemCtrl::calcuOneHeroWarAttr(int subHallType, const Value& heroId) const {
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

List<HallAttribute> warGemCtrl::calcuOneHeroBingFaAttr(int subHallType, const Value& heroId) const {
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

List<HallAttribute> warGemCtrl::getHeroBaseAttrAddtion(int subHallType, const Value& heroId) const {
  return calcuOneHeroWarAttr(subHallType, heroId);
}

List<HallAttribute> warGemCtrl::getHeroAwakeSkillAddtion(int subHallType,
                                                         const Value& heroId) const {
  return calcuOneHeroBingFaAttr(subHallType, heroId);
}

List<HallAttribute> warGemCtrl::getSubHallAttrOverView(int subHallType) const {
  List<HallAttribute> sums;
  for (const Value& hero : getHeroIdsInSubHall(subHallType).values()) {
    for (const HallAttribute& base : getHeroBaseAttrAddtion(subHallType, hero)) add(sums, base);
    for (const HallAttribute& skill : getHeroAwakeSkillAddtion(subHallType, hero)) add(sums, skill);
  }
  return sums;
}

double warGemCtrl::getSubHallBonus(int subHallType, int attrId) const {
  for (const HallAttribute& sum : getSubHallAttrOverView(subHallType))
    if (sum.attrId() == attrId) return sum.attrValue();
  return 0;
}

bool warGemCtrl::ifNewHallUnlocked(int hallType) const {
  const Table subs = wargemResRead::getAllSubHallType(hallType);
  return std::ranges::any_of(subs.values(),
                             [&](const Value& sub) { return newSubHalls_.has(sub.text()); });
}

void warGemCtrl::checkNewUnlockedSubHall(int hallType) {
  for (const Value& sub : wargemResRead::getAllSubHallType(hallType).values())
    newSubHalls_.set(sub.text(), {});
  announce("MESSAGE_UI_WARGEM_SOULHALL_NEW_POINT");
}

void warGemCtrl::setSeat(int subHallType, int position, int heroId) {
  const std::string sub = std::to_string(subHallType);
  const Table before = seats_[sub].table();
  Table heroes;
  for (int i = 1; i <= kSeats; ++i) heroes.push(i == position ? heroId : before[i].num());
  seats_.set(sub, heroes);
}

Request warGemCtrl::reqWarGemHallAppointHero(int heroId, int subHallType, int subHallPos) {
  return putOff(
      "warGemCtrl.reqWarGemHallAppointHero", std::tie(heroId, subHallType, subHallPos),
      [this](int heroId, int subHallType, int subHallPos) {
        const bool isFree = subHallPos >= 1 && subHallPos <= openSeats(subHallType);
        if (!isFree || !module<heroCtrl>().getHero(heroId) ||
            heroRead::getHeroType(heroId) != gHeroType::HERO_WAR)
          return refuse(gErrDef::Err_CONDITION_NOT_REACH);
        for (const Table::Entry& row : subHalls.rows()) {  // he leaves the seat that he had
          const int sub = Value(row.key).integer();
          for (int i = 1; i <= kSeats; ++i)
            if (seats_[row.key][i].num() == heroId) setSeat(sub, i, 0);
        }
        setSeat(subHallType, subHallPos, heroId);
        answer("MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE");
      });
}

Request warGemCtrl::reqWarGemHallDisappointHero(int subHallType, int subHallPos) {
  return putOff("warGemCtrl.reqWarGemHallDisappointHero", std::tie(subHallType, subHallPos),
                [this](int subHallType, int subHallPos) {
                  setSeat(subHallType, subHallPos, 0);
                  answer("MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE");
                });
}
