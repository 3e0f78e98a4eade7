/*
 * Builds the text key for a treasure's name and the file name of its box picture. The name depends
 * only on `teasureID` and the box only on `quality`; each function ignores its other argument.
 */
#include "app/state/allianceWorks/allianceTreasureltCtrl.h"

#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(allianceTreasureltCtrl, getTreasureName);
READER_OPERATION(allianceTreasureltCtrl, getTreasureBox);

std::string allianceTreasureltCtrl::getTreasureName(int teasureID, int quality) {
  return configText("allitreas_name_", teasureID);
}

std::string allianceTreasureltCtrl::getTreasureBox(int teasureID, int quality) {
  return "allitreas_box_" + std::to_string(quality) + ".png";
}
