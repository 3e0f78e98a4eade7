/*
 * Looks up a drill robot: its picture comes from the drillRobot table, its name from the text for
 * its id.
 */
#include "app/state/battles/dryRunningltCtrl.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable robots("drillRobot");

}  // namespace

DrillRobot dryRunningltCtrl::getRobotInfo(const Value& robotId) {
  if (!robots.has(robotId)) return {};
  return Table{{"lord", Table{{"head", robots.value(robotId, "head")},
                              {"name", configText("drill_robot_", robotId)}}}};
}
