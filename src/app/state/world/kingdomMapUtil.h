// The ids of what stands on the world map.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

namespace kingdomMapUtil {

// The parts of an id: "x-y-objType-subMapType-objId", followed by "-kingdom" in another kingdom.
// Missing parts are 0.
struct SplitId {
  int x = 0, y = 0;
  int objType = 0;     // gMapObjTypeDef
  int subMapType = 0;  // which of that type: the resource, the alliance building
  long long objId = 0;
  int kingdom = 0;  // 0 is the player's own
};
SplitId gSplitId(std::string_view id);
std::string joinId(const SplitId& parts);

// The alliance that a march's target belongs to; nothing without one.
Value getTargetAid(const Table& target);

}  // namespace kingdomMapUtil
