/*
 * Looks up the rose garden rules in one configuration table on each call and keeps no state of its
 * own. A single garden is found by scanning the whole list, and building names rest on that
 * search.
 */
#include "app/state/allianceWorks/allianceRoseGardenltCtrl.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable garden("roseGarden");

}  // namespace

allianceRoseGardenltCtrl::ShowInfo allianceRoseGardenltCtrl::getShowInfo() {
  return garden.rows()["show"].table();
}
int allianceRoseGardenltCtrl::getSeedID() { return garden.rows()["seedID"].integer(); }

// An unknown bid still gives a usable key: getGarden then returns an empty record, so activityType
// 2 becomes RoseGarden_name_2.
std::string allianceRoseGardenltCtrl::getBuildingName(int activityType, SiteId bid) {
  const std::string name = getGarden(bid.integer()).name();
  return (name.empty() ? "RoseGarden_name_" : name) + std::to_string(activityType);
}
std::string allianceRoseGardenltCtrl::getBuildingbuildIcon(int activityType, SiteId bid) {
  return "icon_rose_garden_" + std::to_string(activityType) + ".png";
}

List<allianceRoseGardenltCtrl::Rules> allianceRoseGardenltCtrl::getGardens() {
  return garden.rows()["gardens"].table();
}

allianceRoseGardenltCtrl::Rules allianceRoseGardenltCtrl::getGarden(int bid) {
  for (const Rules& rules : getGardens())
    if (rules.bid() == bid) return rules;
  return {};
}

double allianceRoseGardenltCtrl::getBuildSpeed(double soldiers) {
  return soldiers * garden.rows()["buildSpeed"].num();
}
double allianceRoseGardenltCtrl::getPickSpeed(double soldiers) {
  return soldiers * garden.rows()["pickSpeed"].num();
}
