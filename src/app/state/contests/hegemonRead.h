// The buildings of the legend lord's kingdom.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace hegemonRead {

std::string getName(const Value& buildId);
std::string getNameBySubMaptype(const Value& subMapType);  // empty when there is none
Table getBuildCoordinateByType(const Value& subMapType);   // {x, y}
Value getBuildIdByActivityID(const Value& activityID);     // nothing when there is none

}  // namespace hegemonRead
