/*
 * Counts soldiers through armyCtrl to tell whether some are home and, if none are, which text
 * explains it.
 */
#include "app/facade/army/soldiersAtHome.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/city/armyCtrl.h"

bool isAnySoldierHome() {
  const armyCtrl& army = module<armyCtrl>();
  return std::ranges::any_of(army.getArmyIDList().values(), [&](const Value& id) {
    return army.getArmyCount(id, gArmyOpType::normal) > 0;
  });
}

std::string whyNobodyIsHome() {
  const armyCtrl& army = module<armyCtrl>();
  // The first match wins, so wounded soldiers come before those being healed. Soldiers counted
  // here are taken to be away, which holds only after isAnySoldierHome gave false.
  if (army.getTotalArmyCount() > 0) return i18n("march_nobody");
  if (army.getTotalWoundedArmyCount() > 0) return i18n("common_text_3261");
  if (const auto healed = army.getCuringArmyCount())
    return i18n("common_text_1532_s", {{"num", VornDConvertNumberWithUnit(*healed)}});
  return i18n("common_text_858");
}
