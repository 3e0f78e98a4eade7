// The robots that act as the enemy when the player drills troops.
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

// The picture and name of a robot; both are empty if the robot is unknown.
DrillRobot getRobotInfo(const Value& robotId);

}  // namespace dryRunningltCtrl
