// Equipment, and the materials that the workshop refines.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace equipDesRead {

std::string getName(const Value& equipId);  // empty when there is none
Table getAttrColor(const Value& quality);   // {r, g, b}; a gQualityDef
std::string getQualityName(const Value& quality);
// The six materials of a quality, {mid, time}: an item's id, and seconds.
Table getFactoryList(const Value& quality);

}  // namespace equipDesRead
