#include "app/state/city/armyltCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/base/configTable.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/kestAttributeltCtrl.h"
#include "app/state/city/specialSoldierltCtrl.h"
#include "app/state/city/technologyCtrl.h"

namespace {

const ConfigTable armies("army");

double highest(std::string_view attribute, bool ofTraps) {
  double max = 0;
  for (const Table::Entry& e : armies.rows())
    if (serviceFunctions::isTrapID(e.value[ARMY_ATTR::ARMY_ID]) == ofTraps)
      max = std::max(max, e.value[attribute].num());
  return max;
}

// What a technology adds to an attribute of soldiers.
double bonusOf(TechnologyId tid, const Value& tree, int attributeId, bool isMax) {
  const technologyCtrl& research = module<technologyCtrl>();
  const std::optional<Technology> technology = research.getTechnoDataByID(tid, tree);
  if (!technology) return 0;
  const int level = isMax ? technology->maxLevel() : technology->currentLevel();
  if (level <= 0) return 0;
  double sum = 0;
  const Table ofLevel = Table::list({Table::list({tid, level})});
  for (const Value& effect : research.getTechnologyEffectList(ofLevel).values())
    if (kestAttributeltCtrl::getAttrEffect(effect["id"].integer()).effectAttribute() == attributeId)
      sum += effect["value"].num();
  return sum;
}

}  // namespace

Value armyltCtrl::armyAttr(ArmyId armyId, std::string_view attribute) {
  return armies.value(armyIdBelowWarLevels(armyId.integer()), attribute);
}

double armyltCtrl::getArmyAttrAndSp(ArmyId armyId, std::string_view attribute) {
  return armyAttr(armyId, attribute).num();
}

double armyltCtrl::powerOf(ArmyId armyId) { return armyAttr(armyId, ARMY_ATTR::POWER).num(); }

double armyltCtrl::getSpecialAttrValue(ArmyId armyId, std::string_view attribute, bool isMax) {
  const ArmyAttribute* known = ARMY_ATTR_ID.find(attribute);
  if (!known || (!isMax && !module<armyCtrl>().getArmySpecialInfo(armyId))) return 0;
  const std::optional<SpecialSoldier> soldier = specialSoldierltCtrl::getSpecialInfo(armyId);
  if (!soldier) return 0;
  const Value tree = soldier->technologyType();
  double sum = bonusOf(soldier->technologyID(), tree, known->value, isMax);
  for (const Value& tid : soldier->attributesID().values())
    sum += bonusOf(tid, tree, known->value, isMax);
  return sum;
}

std::optional<int> armyltCtrl::getArmyTypr(ArmyId armyId) {
  Value type = armyAttr(armyId, ARMY_ATTR::ARMY_TYPE);
  return type.isNothing() ? std::nullopt : std::optional(type.integer());
}

int armyltCtrl::getSoldierType(ArmyId armyId) {
  return armyAttr(armyId, "soldierType").integer(getArmyTypr(armyId).value_or(0));
}

Table armyltCtrl::ids() {
  Table ids;
  for (const Table::Entry& e : armies.rows()) ids.push(e.value[ARMY_ATTR::ARMY_ID]);
  return ids;
}

double armyltCtrl::armyAttcakMax() { return highest(ARMY_ATTR::ATTACK, false); }
double armyltCtrl::armyDeffenMax() { return highest(ARMY_ATTR::DEFENSE, false); }
double armyltCtrl::armyBloodMax() { return highest(ARMY_ATTR::LIFE, false); }
double armyltCtrl::trapAttcakMax() { return highest(ARMY_ATTR::ATTACK, true); }
