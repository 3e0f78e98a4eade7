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
  int subMapType = 0;  // the kind within the type, such as which resource
  long long objId = 0;
  int kingdom = 0;  // 0 is the player's own kingdom
};
SplitId gSplitId(std::string_view id);
std::string joinId(const SplitId& parts);

// The alliance that a march's target belongs to; nothing if it belongs to none.
Value getTargetAid(const Table& target);

}  // namespace kingdomMapUtil
