// Name, text and picture of anything that has an id: resources, items, troops, buildings.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/geometry.h"
#include "engine/base/value.h"
#include "engine/scene/node.h"

namespace publicRead {

std::string getName(ThingId id);
std::string getDes(ThingId id);
std::string getIcon(ThingId id);
std::string getSIcon(ThingId id);  // small
std::string getBg(ThingId id = {});
int getQuality(ThingId id);
Color getQualityColor(ThingId id);
// Whether the level of the player's castle is too low to use the thing. Its name is then shown in
// red.
bool checkLevelCondition(ThingId id);
// A new node with the glow of a precious thing; null for other things.
Ref<Node> getQualityEf(ThingId id);
Ref<Node> getQualityEfFrame(ThingId id);

}  // namespace publicRead
