#include "app/state/city/buildPlots.h"

#include <algorithm>

#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/state/base/configTable.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"

namespace {

constexpr ConfigTable slots("citySlots");

// Each inner building of the first edition has a slot of its own. Once that building stands
// elsewhere, others may use the slot.
bool isFree(int index, const Table& slot) {
  const Value bid = slot["bid"], area = slot["area"];
  return !playerCity().findBySlot(index) && (!bid.isNumber() || playerCity().find(bid, {})) &&
         (area.isNothing() || playerCity().isGroundOpen(area.integer()));
}

}  // namespace

std::vector<BuildPlot> buildPlots::free() {
  std::vector<BuildPlot> plots;
  if (gzym()) {  // the places of demolished buildings
    for (const BuildPlot& plot : List<BuildPlot>(records("city")["zym_plots"].table())) {
      const Point at = tile(plot.x(), plot.y());
      plots.push_back(Table{{"index", plot.index()}, {"x", at.x}, {"y", at.y}});
    }
    return plots;
  }
  for (const auto& [key, slot] : slots.rows()) {
    const int index = Value(key).integer();
    const Table at = slot["at"].table();
    if (isFree(index, slot.table()))
      plots.push_back(Table{{"index", index}, {"x", at[1]}, {"y", at[2]}});
  }
  return plots;
}

Point buildPlots::tile(double x, double y) {
  return {std::clamp(x, 0.0, gCityTileSize.width - 1.0),
          std::clamp(y, 0.0, gCityTileSize.height - 1.0)};
}

int buildPlots::first() {
  const std::vector<BuildPlot> plots = free();
  return plots.empty() ? 0 : plots.front().index();
}

int buildPlots::nextIid(int bid) {
  int iid = 0;
  while (playerCity().find(bid, iid)) ++iid;
  return iid;
}

int buildPlots::workOn(int bid, int iid) { return int(bid * 1000LL + iid); }
