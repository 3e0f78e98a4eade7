// The buildings of the legend lord's kingdom.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace hegemonRead {

std::string getName(int buildId);
std::string getNameBySubMaptype(int subMapType);  // empty for an unknown type
Table getBuildCoordinateByType(int subMapType);   // {x, y}
Value getBuildIdByActivityID(int activityID);     // nothing if the activity has no building

}  // namespace hegemonRead
