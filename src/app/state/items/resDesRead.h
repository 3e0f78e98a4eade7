// Names, texts and pictures of resources, currencies and points.
#pragma once

#include <optional>
#include <string>

#include "engine/base/value.h"

namespace resDesRead {

bool has(const Value& resId);
std::string getName(const Value& resId);
std::string getDes(const Value& resId);
std::string getIcon(const Value& resId, bool forTip = false);
std::string getSIcon(const Value& resId);  // small
std::string getBIcon(const Value& resId);  // big
int getQuality(const Value& resId);
int getUnLockLevel(const Value& resId);  // castle level
// The picture of a resource's heap, as the station's train shows it.
std::optional<std::string> getTreasureIcon(const Value& resId);
std::optional<std::string> getTreasureIconZYM(const Value& resId);

}  // namespace resDesRead
