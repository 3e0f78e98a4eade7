// The rules of the alliance's rose garden.
#pragma once

#include <optional>
#include <string>

#include "engine/base/record.h"

namespace allianceRoseGardenltCtrl {

struct ShowInfo : Record {
  RECORD(ShowInfo)
  FIELD(std::string, activityName)             // text key
  FIELD(int, itemID)                           // the seed
  FIELD(std::optional<std::string>, act_join)  // text key
};
ShowInfo getShowInfo();
int getSeedID();
std::string getBuildingName(int activityType, const Value& bid);  // text key
std::string getBuildingbuildIcon(int activityType, const Value& bid);

}  // namespace allianceRoseGardenltCtrl
