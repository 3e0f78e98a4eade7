// Names, texts and pictures of the buildings. Both editions describe theirs alike.
#pragma once

#include <optional>
#include <string>

#include "engine/base/value.h"

namespace buildDescribeRead {

std::string nameKey(const Value& bid);  // of the name's text
std::string getName(const Value& bid);
std::string getDes(const Value& bid);
std::string getBrief(const Value& bid);
std::string getWarDes(const Value& bid);
// What an upgrade brings; nothing where there is nothing to say.
std::optional<std::string> getUpgradeDes(const Value& bid);
std::string getIcon(const Value& bid, bool fromMemory = false);
// The gQueueTypeDef that the building runs, if it runs one.
std::optional<int> getQueueType(const Value& bid);

}  // namespace buildDescribeRead

namespace zym_buildDescribeRead {

using namespace buildDescribeRead;
// Which notice tells of the troops that wait in this building, if one does.
std::optional<int> getArmyUnlockedDequeType(const Value& bid);

}  // namespace zym_buildDescribeRead
