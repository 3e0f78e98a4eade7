#include "app/state/allianceWorks/allianceBuildingltCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/state/base/configTable.h"

namespace {

const ConfigTable buildings("allianceBuilding");

}  // namespace

Table allianceBuildingltCtrl::getAllianceBuildCostRes1(SiteId bid, const Value& n) {
  const Table row = buildings.rows()["costs"].table().byId(bid).table();
  const double factor = 1 + row["growth"].num() * std::max(0.0, n.num(1) - 1);
  Table cost = row["first"].table().copy();
  for (int i = 2; i <= cost.size(); i += 2) cost.set(i, std::round(cost[i].num() * factor));
  return cost;
}
