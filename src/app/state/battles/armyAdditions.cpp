/*
 * Adds up, per mille, what the player's possessions, research and running buffs give an army type
 * for attack, defence or life. sharesOf lists part of the sources and sumOfType adds the others.
 * From these sums ofCaptain makes bonuses for each arm and ofArmy bonuses for each kind of
 * soldier, which ofDefence then raises for a city. Nothing is kept between calls, so a result
 * reflects the modules' state at that moment. The index must be 1, 2 or 3, since it picks array
 * elements unchecked.
 */
#include "app/state/battles/armyAdditions.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/attributeDef.h"
#include "app/constdef/attributeValueDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/kestAttributeCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/heroes/newPetCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/equipmentCtrl.h"
#include "app/state/player/lordSkillCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

// Both hero queries in sharesOf leave these effects out; the other queries don't receive the list.
constexpr int kExcludedEffects[] = {5900104, 5900105, 5900106};

// The gem palace numbers these two army types the other way round.
int palaceTypeOf(int armyType) {
  // Only the palace query may get the swapped type. The other sources take the army type as it is.
  if (armyType == gArmyType::charists) return gArmyType::siegeVehicles;
  if (armyType == gArmyType::siegeVehicles) return gArmyType::charists;
  return armyType;
}

double perMille(const Table& result) { return result[gConfigDataType::THOUSAND_RATE].num(); }

double sumOver(const Value& ids, const Fn<double(const Value& id)>& bonus) {
  double sum = 0;
  for (const Value& id : ids.table().values()) sum += bonus(id);
  return sum;
}

// The ids of the alliance's research for attack, defence and life: first for infantry, cavalry,
// archers and siege engines, then for all soldiers.
constexpr int kSciences[][3] = {
    {32005, 33002, 33006}, {32006, 33003, 33010}, {32007, 33004, 33012}, {32008, 33005, 33013}};
// Life has no research for all soldiers, so its place holds 0.
constexpr int kSciencesOfAll[3] = {36001, 36003, 0};

double ofAllianceScience(int armyType, int index) {
  const bool isOfArm = armyType >= gArmyType::infantryDf && armyType <= gArmyType::siegeVehicles;
  if (!isOfArm && armyType != gArmyType::elite) return 0;
  const allianceScience& science = module<allianceScience>();
  // Two neighbouring types share a row: 5 and 6 both give row 2, so defence (index 2) reads 33004.
  // Elite soldiers have no row and get only the research for all soldiers.
  const double ofArm = isOfArm ? science.getBonus(kSciences[(armyType - 1) / 2][index - 1]) : 0;
  // Bonuses come as fractions: 0.05 for the arm and 0.02 for all soldiers make 70 per mille.
  return (ofArm + science.getBonus(kSciencesOfAll[index - 1])) * 1000;
}

double ofCompanions(int index) {
  constexpr std::string_view kSkills[] = {"attack", "defence", "health"};
  return module<beautyCtrl>().getSkillBonus(kSkills[index - 1]) * 1000;
}

// The size is checked first because index 3 would read past the end of kBuffs. The land's value is
// added as it is, without the factor 1000 that research needs.
double ofAllianceLand(int index) {
  constexpr int kBuffs[] = {27, 28};  // for attack and defence; land adds nothing to life
  return index > int(std::size(kBuffs)) ? 0
                                        : module<allianceLargeRes>().getLandBuff(kBuffs[index - 1]);
}

// What buffs add that last for a limited time: those of items, posts, titles and won wars.
double runningBuffs(int armyType, int index) {
  using namespace gBuffSource;
  const Value buffs = armyDesRead::getAttrAdditionData(armyType, index)["oldBuff"];
  return sumOver(buffs, [](const Value& id) {
    double sum = 0;
    // sharesOf looks up the same ids for DRESS and VIP. Those two must stay out of this list, or
    // their bonuses would count twice.
    for (int source : {CITY, OFFICIAL, MILITARY, CONQUESTWAR, LEGEND_TITLE, ALLIANCE_OFFICER})
      sum += module<buffCtrl>().getBuffEffect(id, source);
    return sum;
  });
}

double researched(int effect) { return module<technologyCtrl>().getTechnologyPower(effect) * 1000; }

// Research in the war academy counts only in the wars it is meant for. The ids for attack, defence
// and life are consecutive.
double ofWarAcademy(int index) {
  using namespace gTechnologyType;
  double sum = 0;
  // Index 2, for defence, reads the id after PYRAMID_ATTACK_UP.
  if (worldMapDefine::isInPyramid()) sum += researched(PYRAMID_ATTACK_UP + index - 1);
  // A conquest is also a war between kingdoms, so both kinds of research count.
  const bool isConquest = askModule("conquestWarCtrl", "isFought").isTrue();
  if (isConquest) sum += researched(CONQUEST_WAR_ATTACK_UP + index - 1);
  // One condition covers both cases, so the kingdom research counts once even if a conquest and a
  // kingdom war run together.
  if (isConquest || worldMapDefine::kingWarStatus() == gKingdomWarStatusType::inWar)
    sum += researched(KINGDOM_ATTACK_UP + index - 1);
  return sum;
}

// What a talent adds on the pyramid's battlefield, per mille. A talent may have several values;
// `value` is the number of one of them, from 1.
double talent(int place, int value) {
  return askModule("battleGroundAttrCtrl", "getBonus", {place, value}).num() * 1000;
}
double ofTalents(int index) {
  using namespace gPyramidTalent;
  // CHEERS has its value for attack first and its value for defence second. Life gains nothing
  // from talents.
  return index == 1 ? talent(ATTACK, 1) + talent(CHEERS, 1) : index == 2 ? talent(CHEERS, 2) : 0;
}

// Research that makes a trap do more damage to some soldiers.
struct TrapResearch {
  // ofDefence compares the trap with the id of a kind in the army, and files the effect's bonus
  // under each type in `against`.
  int effect, trap;
  std::array<int, 2> against;  // gArmyType
};
constexpr TrapResearch kTrapResearch[] = {
    {gTechnologyType::ROCKETS_CAVALRY_INJURY, 803, {gArmyType::cavalry, gArmyType::cavalryArrow}},
    {gTechnologyType::ROCKFALL_DAMAGE_INFANTRY,
     805,
     {gArmyType::infantryDf, gArmyType::infantryAk}}};

// What special soldiers gain from their evolution and skills, per mille.
double ofEvolution(ArmyId armyId, int index) {
  constexpr std::string_view kAttributes[] = {ARMY_ATTR::ATTACK, ARMY_ATTR::DEFENSE,
                                              ARMY_ATTR::LIFE};
  const std::string_view attribute = kAttributes[index - 1];
  const double own = armyltCtrl::armyAttr(armyId, attribute).num();
  // The gain is absolute, so it is turned into a share of the soldier's own value: a gain of 30 on
  // 200 is 150 per mille. An own value of 0 gives 0 instead of a division by zero.
  return own > 0 ? armyltCtrl::getSpecialAttrValue(armyId, attribute) / own * 1000 : 0;
}

}  // namespace

std::vector<armyAdditions::Share> armyAdditions::sharesOf(int armyType, int index,
                                                          const Table& heroes) {
  // The row tells which ids each source must look up for this army type and attribute.
  const Table row = armyDesRead::getAttrAdditionData(armyType, index);
  const int war = gAttrCondDef::ALL_WAR;
  const int target = row["target"].integer(), attribute = row["attribute"].integer();
  const kestAttributeCtrl& attributes = module<kestAttributeCtrl>();
  const equipmentCtrl& equipment = module<equipmentCtrl>();
  Table excluded;
  for (int effect : kExcludedEffects) excluded.push(effect);
  const auto buffFrom = [](int source) {
    return [source](const Value& id) { return module<buffCtrl>().getBuffEffect(id, source); };
  };
  // Every owned pet counts, whether or not it has anything to do with the heroes.
  double ofPets = 0;
  for (const Value& pet : module<newPetCtrl>().getOwnedPets().values())
    ofPets += perMille(attributes._queryPetAttr(war, target, attribute, pet["id"]));

  // Each source keeps its place in the list even when it adds 0.
  return {
      {"英雄 +",
       perMille(attributes._queryBattleHeroAttr(war, target, attribute, heroes, excluded))},
      {"英雄拥有即生效 +",
       perMille(attributes._queryNoBattleHeroAttr(war, target, attribute, heroes, excluded))},
      {"传奇装备加成 +", perMille(attributes._queryRuneAttr(war, target, attribute))},
      {"装备 +", equipment.queryEquipmentAttr(row["equipBuff"].integer())},
      {"精炼大师 +", equipment.queryEquipmentMasterAttr(row["equipBuff"].integer())},
      {"魂石 +", sumOver(row["wargemBuff"], buffFrom(gBuffSource::WAR_GEM))},
      {"魂石殿堂 +",
       perMille(attributes._queryWargemPalaceAttr(war, target, attribute, palaceTypeOf(armyType)))},
      {"学院科技 +",
       sumOver(row["tecBuff"], [](const Value& id) { return researched(id.integer()); })},
      {"新科技 +", perMille(attributes._queryNewTechnologyAttr(war, target, attribute))},
      {"领主技能 +",
       sumOver(row["lordTecBuff"],
               [](const Value& id) { return module<lordSkillCtrl>().queryBuff(id) * 1000; })},
      {"城堡装扮和装扮图鉴 +", sumOver(row["oldBuff"], buffFrom(gBuffSource::DRESS))},
      {"VIP加成 +", sumOver(row["oldBuff"], buffFrom(gBuffSource::VIP))},
      {"宠物属性加成 +", ofPets},
  };
}

double armyAdditions::sumOf(const std::vector<Share>& shares) {
  double sum = 0;
  for (const Share& share : shares) sum += share.perMille;
  return sum;
}

// The sources added here are missing from the list of sharesOf, so the sum of that list alone
// isn't the total that ofArmy and ofCaptain use.
static double sumOfType(int armyType, int index, const Table& heroes) {
  return armyAdditions::sumOf(armyAdditions::sharesOf(armyType, index, heroes)) +
         ofCompanions(index) + ofAllianceScience(armyType, index) + ofAllianceLand(index) +
         runningBuffs(armyType, index) + ofWarAcademy(index) + ofTalents(index);
}

Table armyAdditions::ofCaptain(const Table& heroes) {
  Table bonuses;
  for (int index : {1, 2, 3})
    for (int arm = 1; arm <= 4; ++arm) {
      // Infantry, cavalry, archers and siege engines each have two types, whose bonuses may differ
      // a little. The lower one counts.
      const double share =
          std::min(sumOfType(2 * arm - 1, index, heroes), sumOfType(2 * arm, index, heroes));
      const Table ofBoth = armyDesRead::getAttrAdditionData(2 * arm, index);
      // Rounding comes after the choice of the lower type: for arm 2, types 3 and 4 with 152.7 and
      // 150.9 give 150. Evolution isn't included, as it depends on the kind of soldier and not on
      // the arm.
      bonuses.setById(ofBoth["oldBuffOfArm"][arm], std::floor(share));
    }
  return bonuses;
}

Table armyAdditions::ofArmy(const Table& army, const Table& heroes) {
  // The sums depend on the type and the heroes but not on the kind of soldier, so each type is
  // worked out once per call, however many kinds of it the army has.
  std::map<int, std::array<double, 3>> byType;
  Table additions;
  for (const Table::Entry& e : army) {
    const int type = armyDesRead::getArmyType(e.key);
    // isNew holds for all three indexes of this entry, so the first kind of a type fills the whole
    // array and later kinds only read it.
    const auto [ofType, isNew] = byType.try_emplace(type);
    Table ofKind;
    for (int index : {1, 2, 3}) {
      double& sum = ofType->second[std::size_t(index - 1)];
      if (isNew) sum = sumOfType(type, index, heroes);
      // Evolution is added to the pushed value and not to `sum`, which other kinds of the same
      // type reuse. The order of the pushes makes attack, defence and life the entries 1, 2 and 3.
      ofKind.push(sum + ofEvolution(e.key, index));
    }
    additions.setById(e.key, ofKind);
  }
  return additions;
}

Table armyAdditions::ofDefence(const Table& army, const Table& heroes) {
  const Table additions = ofArmy(army, heroes);
  for (const Table::Entry& e : additions) {
    // Nothing is written back to `additions`: the changes below rely on ofKind sharing its
    // contents with the entry.
    Table ofKind = e.value.table();
    const bool isTrap = serviceFunctions::isTrapID(e.key);
    ofKind.set(1, ofKind[1].num() + researched(isTrap ? gTechnologyType::TRAP_ATTACK
                                                      : gTechnologyType::DEFENDERS_ATTACK));
    // Traps get the defenders' research for defence too, though their attack has research of its
    // own. Life stays as ofArmy left it.
    ofKind.set(2, ofKind[2].num() + researched(gTechnologyType::DEFENDERS_DEFENSE));
    Table against;
    for (const TrapResearch& research : kTrapResearch)
      if (e.key.text() == std::to_string(research.trap))
        for (int armyType : research.against)
          against.setById(armyType, researched(research.effect));
    // Only the traps in kTrapResearch get this key. Trap 803, for example, has the same bonus
    // against cavalry and cavalryArrow.
    if (!against.isEmpty()) ofKind.set("against", against);
  }
  return additions;
}
