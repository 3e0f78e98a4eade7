// The robots that stand in for an enemy when the player drills his troops.
#pragma once

#include "engine/base/record.h"

struct DrillRobot : Record {
  RECORD(DrillRobot)
  struct Lord : Record {
    RECORD(Lord)
    FIELD(std::string, head)  // a picture
    FIELD(std::string, name)
  };
  FIELD(Lord, lord)
};

namespace dryRunningltCtrl {

// An unknown robot has neither head nor name.
DrillRobot getRobotInfo(const Value& robotId);

}  // namespace dryRunningltCtrl
