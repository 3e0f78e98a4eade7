#include "app/state/allianceWorks/allianceTreasureltCtrl.h"

#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(allianceTreasureltCtrl, getTreasureName);
READER_OPERATION(allianceTreasureltCtrl, getTreasureBox);

std::string allianceTreasureltCtrl::getTreasureName(const Value& teasureID, const Value& quality) {
  return configText("allitreas_name_", teasureID);
}

std::string allianceTreasureltCtrl::getTreasureBox(const Value& teasureID, const Value& quality) {
  return "allitreas_box_" + quality.text() + ".png";
}
