/*
 * Reads troop attributes from `armyltCtrl` and adds the special bonus if either flag is set;
 * `isMax` works without `isSpecial`.
 */
#include "app/facade/army/armyAttributes.h"

#include "app/state/city/armyltCtrl.h"

double gGetArmyAttrAndSp(ArmyId armyId, std::string_view attrKey, bool isSpecial, bool isMax) {
  double value = armyltCtrl::getArmyAttrAndSp(armyId, attrKey);
  return isSpecial || isMax ? value + gGetSpecialAttrValue(armyId, attrKey, isMax) : value;
}

double gGetSpecialAttrValue(ArmyId armyId, std::string_view attrKey, bool isMax) {
  return armyltCtrl::getSpecialAttrValue(armyId, attrKey, isMax);
}
