/*
 * Reads building levels from the city's modules. For a single building gzym() decides which module
 * is asked, while the highest level comes from playerCity() in either case.
 */
#include "app/facade/buildLevel.h"

#include "app/constdef/edition.h"
#include "app/state/cityCtrl.h"
#include "app/state/zym_cityCtrl.h"

namespace {
constexpr int kNoBuilding = -1;
}

int gGetBuildMaxLv(const Value& bid) { return playerCity().getBuildMaxLv(bid); }

int gGetBuildLv(const Value& bid) {
  if (gzym()) {
    std::optional<Building> building = module<zym_cityCtrl>().getBuildDataByBuildId(bid);
    return building ? building->lv() : kNoBuilding;
  }
  std::optional<BuildCell> cell = module<cityCtrl>().getBuildCell(bid, 0);
  return cell ? cell->info().lv() : kNoBuilding;
}
