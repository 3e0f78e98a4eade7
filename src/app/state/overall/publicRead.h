// Name, text and picture of anything that has an id: resources, items, troops, buildings.
#pragma once

#include <string>

#include "engine/base/geometry.h"
#include "engine/base/value.h"
#include "engine/scene/node.h"

namespace publicRead {

std::string getName(const Value& id);
std::string getDes(const Value& id);
std::string getIcon(const Value& id);
std::string getSIcon(const Value& id);  // small
std::string getBg(const Value& id = {});
int getQuality(const Value& id);
Color getQualityColor(const Value& id);
// Whether the player's castle is too low to use the thing; its name then shows in red.
bool checkLevelCondition(const Value& id);
// The shine of a precious thing, a new node; null for others.
Ref<Node> getQualityEf(const Value& id);
Ref<Node> getQualityEfFrame(const Value& id);

}  // namespace publicRead
