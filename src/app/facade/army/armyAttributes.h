// The attributes of troops, with what technologies add for special soldiers.
#pragma once

#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Of ARMY_ATTR: with `isSpecial` what special soldiers add now, with `isMax` what they add at the
// highest level.
double gGetArmyAttrAndSp(ArmyId armyId, std::string_view attrKey, bool isSpecial = false,
                         bool isMax = false);
double gGetSpecialAttrValue(ArmyId armyId, std::string_view attrKey, bool isMax = false);
