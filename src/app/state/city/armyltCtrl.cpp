#include "app/state/city/armyltCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/base/configTable.h"
#include "app/state/city/armyCtrl.h"

namespace {

const ConfigTable armies("army");

constexpr double kStarBonus = 0.05;  // for each star of a special soldier

double highest(std::string_view attribute, bool ofTraps) {
  double max = 0;
  for (const Table::Entry& e : armies.rows())
    if (serviceFunctions::isTrapID(e.value[ARMY_ATTR::ARMY_ID]) == ofTraps)
      max = std::max(max, e.value[attribute].num());
  return max;
}

}  // namespace

Value armyltCtrl::armyAttr(const Value& armyId, std::string_view attribute) {
  return armies.value(armyIdBelowWarLevels(armyId.integer()), attribute);
}

double armyltCtrl::getArmyAttrAndSp(const Value& armyId, std::string_view attribute) {
  double value = armyAttr(armyId, attribute).num();
  auto special = module<armyCtrl>().getArmySpecialInfo(armyId);
  return special ? value * (1 + kStarBonus * special->getStar()) : value;
}

std::optional<int> armyltCtrl::getArmyTypr(const Value& armyId) {
  Value type = armyAttr(armyId, ARMY_ATTR::ARMY_TYPE);
  return type.isNothing() ? std::nullopt : std::optional(type.integer());
}

int armyltCtrl::getSoldierType(const Value& armyId) {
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
