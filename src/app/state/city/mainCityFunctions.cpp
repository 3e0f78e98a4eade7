#include "app/state/city/mainCityFunctions.h"

#include "app/state/city/cityBase.h"

int mainCityFunctions::getCastleLv() { return playerCity().getCastleLv(); }

std::optional<int> mainCityFunctions::getBuildIndexByBid(BuildingId bid, PlotId iid) {
  for (Building building : playerCity().getBuildList().values())
    if (building.bid() == bid.num() && building.iid() == iid.num()) return building.index();
  return {};
}
