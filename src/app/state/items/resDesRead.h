// Names, texts and pictures of resources, currencies and points.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace resDesRead {

bool has(ResourceId resId);
std::string getName(ResourceId resId);
std::string getDes(ResourceId resId);
std::string getIcon(ResourceId resId, bool forTip = false);
std::string getSIcon(ResourceId resId);  // small
std::string getBIcon(ResourceId resId);  // big
int getQuality(ResourceId resId);
int getUnLockLevel(ResourceId resId);  // castle level
// The picture of a pile of the resource, for the train at the station.
std::optional<std::string> getTreasureIcon(ResourceId resId);
std::optional<std::string> getTreasureIconZYM(ResourceId resId);

}  // namespace resDesRead
