#include "app/facade/army/armyAttributes.h"

#include "app/constdef/player/armyDef.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/kestAttributeltCtrl.h"
#include "app/state/city/specialSoldierltCtrl.h"
#include "app/state/city/technologyCtrl.h"

double gGetArmyAttrAndSp(const Value& armyId, std::string_view attrKey, bool isSpecial,
                         bool isMax) {
  double value = armyltCtrl::getArmyAttrAndSp(armyId, attrKey);
  return isSpecial || isMax ? value + gGetSpecialAttrValue(armyId, attrKey, isMax) : value;
}

namespace {

// What a technology adds to the attribute with that id.
double bonusOf(const Value& tid, const Value& tree, int attributeId, bool isMax) {
  technologyCtrl& research = module<technologyCtrl>();
  std::optional<Technology> technology = research.getTechnoDataByID(tid, tree);
  if (!technology) return 0;
  int level = isMax ? technology->maxLevel() : technology->currentLevel();
  if (level <= 0) return 0;
  double sum = 0;
  Table ofLevel = Table::list({Table::list({tid, level})});
  for (const Value& effect : research.getTechnologyEffectList(ofLevel).values()) {
    if (kestAttributeltCtrl::getAttrEffect(effect["id"].integer()).effectAttribute() == attributeId)
      sum += effect["value"].num();
  }
  return sum;
}

}  // namespace

double gGetSpecialAttrValue(const Value& armyId, std::string_view attrKey, bool isMax) {
  const ArmyAttribute* attribute = ARMY_ATTR_ID.find(attrKey);
  if (!attribute || (!isMax && !module<armyCtrl>().getArmySpecialInfo(armyId))) return 0;
  const std::optional<SpecialSoldier> soldier = specialSoldierltCtrl::getSpecialInfo(armyId);
  if (!soldier) return 0;
  const Value tree = soldier->technologyType();
  double sum = bonusOf(soldier->technologyID(), tree, attribute->value, isMax);
  for (auto [place, tid] : soldier->attributesID())
    sum += bonusOf(tid, tree, attribute->value, isMax);
  return sum;
}
