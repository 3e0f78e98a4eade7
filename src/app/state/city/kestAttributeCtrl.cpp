#include "app/state/city/kestAttributeCtrl.h"

#include <algorithm>
#include <set>

#include "app/constdef/attributeDef.h"
#include "app/constdef/attributeValueDef.h"
#include "app/constdef/player/warGemHallDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/heroes/heroSkillltCtrl.h"

PLAYER_MODULE(kestAttributeCtrl);
MODULE_OPERATION(kestAttributeCtrl, calc);

namespace {

const ConfigTable skills("heroSkill");

// Heroes appointed to the city's posts raise the output of its buildings.
constexpr BonusId kOutputs[] = {{PlayerBonus::FoodOutput, gAttrTargetDef::FOOD},
                                {PlayerBonus::WoodOutput, gAttrTargetDef::WOOD},
                                {PlayerBonus::IronOutput, gAttrTargetDef::IRON},
                                {PlayerBonus::MithrilOutput, gAttrTargetDef::GEM}};
const FeatureEntry<BonusSource> ofPosts({[](PlayerBonus bonus) {
  return addedBy(kOutputs, bonus, [](int target) {
    return module<kestAttributeCtrl>().queryModuleId(gAttrCondDef::NONE, target,
                                                     gAttributeDef::P_RESOURCE_OUTPUT,
                                                     std::string(gAttrSourceModule::HERO_APPOINT)) /
           1000;
  });
}});

Table perMille(double value) { return {{gConfigDataType::THOUSAND_RATE, value}}; }

bool holds(const Table& list, const Value& id) {
  return std::ranges::any_of(list.values(),
                             [&](const Value& one) { return one.num() == id.num(); });
}

// The buffs that raise an attribute of soldiers. `kind` is a field of getAttrAdditionData.
Table buffsFor(int target, int attribute, Key kind) {
  for (int i = 1; i <= 3; ++i) {
    const Table row = armyDesRead::getAttrAdditionData(target, i);
    if (row["attribute"].num() == attribute) return row[kind].table();
  }
  return {};
}

double skillBonus(const Table& heroSkills, const Table& buffs, const Table& excluded) {
  double sum = 0;
  for (const Value& skill : heroSkills.values())
    if (!holds(excluded, skill["id"]) && holds(buffs, skills.value(skill["id"], "buff")))
      sum += skills.value(skill["id"], "perLv").num() * skill["lv"].num();
  return sum;
}

// The player's bonuses: [{source, cond?, target?, attribute, of?, value}]. A missing field matches
// everything.
Table playersBonuses() { return records("attributeBonuses")["bonuses"].table(); }

}  // namespace

double kestAttributeCtrl::sum(const Table& bonuses, int cond, int target, int attribute,
                              std::string_view source, const Value& of) const {
  const auto fits = [](const Value& wanted, double given) {
    return wanted.isNothing() || wanted.num() == given;
  };
  double total = 0;
  for (const Value& bonus : bonuses.values())
    if ((source.empty() || bonus["source"] == source) && fits(bonus["cond"], cond) &&
        fits(bonus["target"], target) && bonus["attribute"].num() == attribute &&
        fits(bonus["of"], of.num()))
      total += bonus["value"].num();
  return total;
}

double kestAttributeCtrl::queryModuleId(int cond, int target, int attribute,
                                        const std::string& source, const Value& data) const {
  return sum(data.isTable() ? data.table() : playersBonuses(), cond, target, attribute, source);
}

double kestAttributeCtrl::calc(const Table& request) const {
  return request["baseValue"].num() *
         (1 + sum(playersBonuses(), request["cond"].integer(), request["target"].integer(),
                  request["attribute"].integer(), {}) /
                  1000);
}

Table kestAttributeCtrl::_queryBattleHeroAttr(int cond, int target, int attribute,
                                              const Table& heroes, const Table& excluded) const {
  const Table buffs = buffsFor(target, attribute, "oldBuff");
  double total = 0;
  for (const Table::Entry& slot : heroes)
    if (auto hero = module<heroCtrl>().getHero(slot.value))
      total +=
          skillBonus(heroSkillltCtrl::generateFullHeroSkillList(hero->id(), hero->star()).table,
                     buffs, excluded);
  return perMille(total);
}

Table kestAttributeCtrl::_queryNoBattleHeroAttr(int cond, int target, int attribute,
                                                const Table& heroes, const Table& excluded) const {
  const Table buffs = buffsFor(target, attribute, "oldBuff");
  double total = 0;
  for (const Table::Entry& slot : heroes)
    if (module<heroCtrl>().getHero(slot.value))
      total += skillBonus(heroRead::getAwakenSkillArray(slot.value), buffs, excluded);
  return perMille(total);
}

Table kestAttributeCtrl::_queryRuneAttr(int cond, int target, int attribute) const {
  return perMille(sum(playersBonuses(), cond, target, attribute, gAttrSourceModule::FORGING));
}

Table kestAttributeCtrl::_queryNewTechnologyAttr(int cond, int target, int attribute) const {
  return perMille(sum(playersBonuses(), cond, target, attribute, gAttrSourceModule::TECHNOLOGY));
}

// The bonuses from heroes in two sub-halls: the one for soldiers of that type, and the one for all
// soldiers.
Table kestAttributeCtrl::_queryWargemPalaceAttr(int cond, int target, int attribute,
                                                int palaceType) const {
  double total = 0;
  for (const Value& bonus : buffsFor(target, attribute, "wargemBuff").values())
    for (int subHall : std::set{palaceType, gWarGemHallSmallType::WAR})
      total += askModule("warGemCtrl", "getSubHallBonus", {subHall, bonus}).num();
  return perMille(total);
}

Table kestAttributeCtrl::_queryPetAttr(int cond, int target, int attribute, PetId petId) const {
  return perMille(sum(playersBonuses(), cond, target, attribute, gAttrSourceModule::PET, petId));
}
