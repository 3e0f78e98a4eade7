// The buildings of the cloud peak, by their ids.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace cloudPeakRead {

std::string getCloudPeakBuildingName(int id);  // empty for an unknown id
std::string getCloudPeakBuildingIcon(int id);
std::string getCloudPeakBuildingMailIcon(int id);

}  // namespace cloudPeakRead
