#include "app/state/world/treasureMapCtrl.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/base/putOff.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/realmMap.h"
#include "engine/system/digest.h"

PLAYER_MODULE(treasureMapCtrl);

namespace {

constexpr double kKept = 2 * 86400, kCooldown = 600, kLongestWait = 60;  // seconds
constexpr int kNearest = 12, kFarthest = 60;                             // tiles from the city

Value mapItem() {
  for (const Value& id : backpackltCtrl::ids().values())
    if (backpackltCtrl::getResultType(id) == gItemEffectDef::TREASUREMAP) return id;
  return {};
}

// As the map shows it: x runs to the lower right, y to the lower left, and tiles are twice as wide
// as high.
int directionOf(double dx, double dy) {
  const double turn = std::atan2(-(dx + dy), 2 * (dx - dy)) / (2 * std::numbers::pi);
  return int(std::floor((turn < 0 ? turn + 1 : turn) * 8)) % 8 + 1;
}

}  // namespace

treasureMapCtrl::treasureMapCtrl() : maps_(realm("treasureMap")["maps"].table()) {}

double treasureMapCtrl::count() const { return module<backpackCtrl>().getItemCount(mapItem()); }

void treasureMapCtrl::bury(Table map) {
  const CityTile city = playerCity().getCurCityPos();
  CityTile tile;
  do {
    const double turn = Random::whole(0, 359) * std::numbers::pi / 180;
    const int tiles = int(Random::whole(kNearest, kFarthest));
    tile = {std::max(1, int(city.x + std::cos(turn) * tiles)),
            std::max(1, int(city.y + std::sin(turn) * tiles))};
  } while (module<realmMap>().at(tile.x, tile.y));
  map.merge({{"x", tile.x}, {"y", tile.y}});
  map.set("refreshTime", serviceFunctions::systemTime() + kCooldown);
}

// What lies there for too long is found by others.
void treasureMapCtrl::dropExpired() {
  const double now = serviceFunctions::systemTime();
  double next = 0;
  for (int i = maps_.size(); i >= 1; --i) {
    const double end = maps_[i]["endTime"].num();
    if (end > now) {
      next = next == 0 ? end : std::min(next, end);
      continue;
    }
    maps_.remove(i);
    known_ = std::min(known_, maps_.size());
    module<backpackCtrl>().addItem(mapItem(), -1);
    announce("MESSAGE_ITEM_TREASUREMAP_DELETE_BACK");
  }
  Scheduler::main().cancel(expiry_);
  if (next == 0) return;
  // Timers stand still while the client is in the background, so it looks often enough.
  const double wait = std::min(next - now + 1, kLongestWait);
  expiry_ = Scheduler::main().after(wait, [self = Weak<treasureMapCtrl>(this)] {
    if (self) self->dropExpired();
  });
}

Request treasureMapCtrl::sendTreasureMapByRange(int firstPage, int lastPage) {
  return putOff("treasureMapCtrl.sendTreasureMapByRange", std::tie(firstPage, lastPage),
                [this](int firstPage, int lastPage) {
                  dropExpired();
                  while (maps_.size() < count()) {
                    Table map{{"quality", Random::whole(1, 5)},
                              {"endTime", serviceFunctions::systemTime() + kKept}};
                    bury(map);
                    map.set("refreshTime", 0);
                    maps_.push(map);
                  }
                  if (firstPage < 1 || lastPage < firstPage)
                    return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  known_ = std::max(known_, std::min(lastPage, maps_.size()));
                  answer("MESSAGE_ITEM_TREASUREMAP_INFO_BACK");
                });
}

std::optional<TreasureMap> treasureMapCtrl::getTreasureMapDataByIndex(int page) const {
  if (page < 1 || page > known_) return {};
  const double now = serviceFunctions::systemTime();
  TreasureMap map = maps_[page].table().copy();
  const CityTile city = playerCity().getCurCityPos();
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
  for (const Value& map : maps_.values())
    if (map["endTime"].num() > serviceFunctions::systemTime()) found.push(map);
  return found;
}

Table treasureMapCtrl::dig(CityTile tile) {
  for (int i = 1; i <= maps_.size(); ++i) {
    const Value map = maps_[i];
    if (map["x"] != tile.x || map["y"] != tile.y) continue;
    const double stars = map["quality"].num();
    maps_.remove(i);
    known_ = std::min(known_, maps_.size());
    module<backpackCtrl>().addItem(mapItem(), -1);
    announce("MESSAGE_ITEM_TREASUREMAP_DELETE_BACK");
    announce("MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE");
    return Table::list({Table{{"id", gIDDef::GOLD}, {"num", 20 * stars}},
                        Table{{"id", gIDDef::FOOD}, {"num", 20000 * stars}},
                        Table{{"id", gIDDef::WOOD}, {"num", 20000 * stars}}});
  }
  return {};
}

Request treasureMapCtrl::sendRefresh(int page) {
  return putOff("treasureMapCtrl.sendRefresh", std::tie(page), [this](int page) {
    const auto map = getTreasureMapDataByIndex(page);
    if (!map || !map->isEndCD() || map->isMarch()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    bury(maps_[page].table());
    announce("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY");
    answer("MESSAGE_ITEM_TREASUREMAP_REFRESH_BACK");
  });
}
