// The attributes of troops, including what evolution and skills add for special soldiers.
#pragma once

#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Returns the attribute `attrKey`, one of ARMY_ATTR. With `isSpecial`, adds what evolution and
// skills currently add for special soldiers; with `isMax`, what they add at their highest levels.
double gGetArmyAttrAndSp(ArmyId armyId, std::string_view attrKey, bool isSpecial = false,
                         bool isMax = false);
double gGetSpecialAttrValue(ArmyId armyId, std::string_view attrKey, bool isMax = false);
