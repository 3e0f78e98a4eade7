// The buildings of the cloud peak, by their ids.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace cloudPeakRead {

std::string getCloudPeakBuildingName(const Value& id);  // empty when there is none
std::string getCloudPeakBuildingIcon(const Value& id);
std::string getCloudPeakBuildingMailIcon(const Value& id);

}  // namespace cloudPeakRead
