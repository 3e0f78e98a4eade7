// Names, texts and pictures of the buildings, for both editions.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace buildDescribeRead {

std::string nameKey(BuildingId bid);  // the text key of the name
std::string getName(BuildingId bid);
std::string getDes(BuildingId bid);
std::string getBrief(BuildingId bid);
std::string getWarDes(BuildingId bid);
// What an upgrade brings; nothing if there is no text about it.
std::optional<std::string> getUpgradeDes(BuildingId bid);
std::string getIcon(BuildingId bid, bool fromMemory = false);
// The gQueueTypeDef that the building runs, if it runs one.
std::optional<int> getQueueType(BuildingId bid);

}  // namespace buildDescribeRead

namespace zym_buildDescribeRead {

using namespace buildDescribeRead;
// A number of its own for each building whose upgrades announce new troops; nothing for others.
std::optional<int> getArmyUnlockedDequeType(BuildingId bid);

}  // namespace zym_buildDescribeRead
