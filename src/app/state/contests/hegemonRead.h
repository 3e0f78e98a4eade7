// The buildings of the legend lord's kingdom.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace hegemonRead {

std::string getName(int buildId);
std::string getNameBySubMaptype(int subMapType);  // empty when there is none
Table getBuildCoordinateByType(int subMapType);   // {x, y}
Value getBuildIdByActivityID(int activityID);     // nothing when there is none

}  // namespace hegemonRead
