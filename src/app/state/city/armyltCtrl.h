// The rules of troops and traps.
#pragma once

#include <optional>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace armyltCtrl {

// The value in a column of ARMY_ATTR. Troops with a war level have the values of the troop without
// one.
Value armyAttr(ArmyId armyId, std::string_view attribute);
double getArmyAttrAndSp(ArmyId armyId, std::string_view attribute);  // as a number
double powerOf(ArmyId armyId);                                       // power of a single unit
// How much evolution and skills add to an attribute of a special soldier: now, or with `isMax` at
// their highest levels.
double getSpecialAttrValue(ArmyId armyId, std::string_view attribute, bool isMax = false);
std::optional<int> getArmyTypr(ArmyId armyId);  // gArmyType
int getSoldierType(ArmyId armyId);              // gArmyType; for a trap, its gArmyClass
// Every troop and trap, in the order of their ids.
Table ids();

// The highest values of any troop. The bars that compare troops are full at these values.
double armyAttcakMax();
double armyDeffenMax();
double armyBloodMax();
double trapAttcakMax();

}  // namespace armyltCtrl
