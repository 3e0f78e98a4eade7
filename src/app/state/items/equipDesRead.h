// Equipment, and the materials that the workshop refines.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace equipDesRead {

std::string getName(EquipId equipId);      // empty for an unknown piece
Table getAttrColor(const Value& quality);  // {r, g, b} for a gQualityDef
std::string getQualityName(const Value& quality);
// The six materials of a quality, [{mid, time}]: an item id and seconds.
Table getFactoryList(const Value& quality);

}  // namespace equipDesRead
