// The buildings of the pyramid war, and its camps.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace pyramidBuildingRead {

std::string getName(const Value& subMapType);
std::string getWarCampName(const Value& camp);  // empty for an unknown camp

}  // namespace pyramidBuildingRead
