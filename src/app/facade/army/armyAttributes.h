// The attributes of troops, with what technologies add for special soldiers.
#pragma once

#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// `attrKey` is one of ARMY_ATTR. Adds the current bonus of special soldiers with `isSpecial`, their
// bonus at the highest level with `isMax`.
double gGetArmyAttrAndSp(ArmyId armyId, std::string_view attrKey, bool isSpecial = false,
                         bool isMax = false);
double gGetSpecialAttrValue(ArmyId armyId, std::string_view attrKey, bool isMax = false);
