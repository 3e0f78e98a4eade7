// The rules of troops and traps.
#pragma once

#include <optional>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace armyltCtrl {

// The value of an ARMY_ATTR. A war level doesn't change it.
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

// The highest values of any soldier, and of any trap. The bars that compare them are full at these
// values.
double armyAttcakMax();
double armyDeffenMax();
double armyBloodMax();
double trapAttcakMax();

}  // namespace armyltCtrl
