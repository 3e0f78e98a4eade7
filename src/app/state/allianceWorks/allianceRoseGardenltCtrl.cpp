#include "app/state/allianceWorks/allianceRoseGardenltCtrl.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable garden("roseGarden");

}  // namespace

allianceRoseGardenltCtrl::ShowInfo allianceRoseGardenltCtrl::getShowInfo() {
  return garden.rows()["show"].table();
}
int allianceRoseGardenltCtrl::getSeedID() { return getShowInfo().itemID(); }
std::string allianceRoseGardenltCtrl::getBuildingName(int activityType, const Value& bid) {
  return "RoseGarden_name_" + std::to_string(activityType);
}
std::string allianceRoseGardenltCtrl::getBuildingbuildIcon(int activityType, const Value& bid) {
  return "icon_rose_garden_" + std::to_string(activityType) + ".png";
}
