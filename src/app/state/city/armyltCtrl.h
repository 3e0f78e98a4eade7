// The rules of troops and traps.
#pragma once

#include <optional>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace armyltCtrl {

// A column of ARMY_ATTR. Troops of war levels have those of the troop below.
Value armyAttr(ArmyId armyId, std::string_view attribute);
double getArmyAttrAndSp(ArmyId armyId, std::string_view attribute);  // as a number
double powerOf(ArmyId armyId);                                       // of one of them
// What the player's evolution and skills of special soldiers add to it now, or would at their
// highest levels.
double getSpecialAttrValue(ArmyId armyId, std::string_view attribute, bool isMax = false);
std::optional<int> getArmyTypr(ArmyId armyId);  // gArmyType
int getSoldierType(ArmyId armyId);              // of a trap its gArmyClass
// Every troop and trap, in the order of their ids.
Table ids();

// The ends of the bars that compare troops.
double armyAttcakMax();
double armyDeffenMax();
double armyBloodMax();
double trapAttcakMax();

}  // namespace armyltCtrl
