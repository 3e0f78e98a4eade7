#include "app/state/world/treasureMapCtrl.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/base/records.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/placeAtHome.h"

PLAYER_MODULE(treasureMapCtrl);

namespace {

// {maps = [{quality, x, y, endTime, refreshTime}] in the order of the pages, known = how many pages
// have been requested}
Table state() { return records("treasureMap"); }

// The direction as the map shows it: x runs to the lower right, y to the lower left, and tiles are
// twice as wide as high.
int directionOf(double dx, double dy) {
  const double turn = std::atan2(-(dx + dy), 2 * (dx - dy)) / (2 * std::numbers::pi);
  return int(std::floor((turn < 0 ? turn + 1 : turn) * 8)) % 8 + 1;
}

}  // namespace

std::optional<TreasureMap> treasureMapCtrl::getTreasureMapDataByIndex(int page) const {
  if (page < 1 || page > state()["known"].integer()) return {};
  const double now = serviceFunctions::systemTime();
  TreasureMap map = state()["maps"][page].table().copy();
  const CityTile city = placeAtHome();
  map.disappearLeftTime(std::max(0.0, map.table["endTime"].num() - now));
  map.refreshLeftTime(std::max(0.0, map.table["refreshTime"].num() - now));
  const auto digs = [&](const Value& march) {
    return MarchQueue(march).queueType() == gMapMoveLineServerType::moveLineTypeDigTreasure &&
           MarchQueue(march).isHeadingFor(map.x(), map.y());
  };
  map.isMarch(std::ranges::any_of(module<KingdomMapCell>().ownMarches().table.values(), digs));
  map.isEndCD(map.refreshLeftTime() <= 0);
  map.treasureMapType(directionOf(map.x() - city.x, map.y() - city.y));
  return map;
}

Table treasureMapCtrl::treasures() const {
  Table found;
  for (const Value& map : state()["maps"].table().values())
    if (map["endTime"].num() > serviceFunctions::systemTime()) found.push(map);
  return found;
}
