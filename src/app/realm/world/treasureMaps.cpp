// The treasures that the player's maps lead to: buried, dug out, or found by others.

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/freeGround.h"
#include "app/realm/world/harvests.h"
#include "app/realm/world/marches.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/placeAtHome.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/treasureMapCtrl.h"
#include "engine/system/digest.h"

namespace {

constexpr double kKept = 2 * 86400, kCooldown = 600;  // seconds
constexpr int kNearest = 12, kFarthest = 60;          // tiles from the city

Table maps() { return records("treasureMap")["maps"].table(); }

Value mapItem() {
  for (const Value& id : backpackltCtrl::ids().values())
    if (backpackltCtrl::getResultType(id) == gItemEffectDef::TREASUREMAP) return id;
  return {};
}

void bury(Table map) {
  const CityTile city = placeAtHome();
  const std::vector<MapObject> objects = module<realmMap>().objects();
  CityTile tile;
  do {
    const double turn = Random::whole(0, 359) * std::numbers::pi / 180;
    const int tiles = int(Random::whole(kNearest, kFarthest));
    tile = {int(city.x + std::cos(turn) * tiles), int(city.y + std::sin(turn) * tiles)};
  } while (!freeGround::isFree(tile, 1, objects));
  map.merge({{"x", tile.x}, {"y", tile.y}});
  map.set("refreshTime", serviceFunctions::systemTime() + kCooldown);
}

void useUp(int page) {
  maps().remove(page);
  Table state = records("treasureMap");
  state.set("known", std::min(state["known"].integer(), maps().size()));
  playerGoods::gain(mapItem(), -1);
  push("MESSAGE_ITEM_TREASUREMAP_DELETE_BACK");
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE");
}

// Returns when the army on its way to the treasure arrives, or when the army digging there is done;
// 0 if there is none.
double endOfMarch(const Value& map) {
  for (const MarchQueue& march : module<KingdomMapCell>().ownMarches())
    if (march.queueType() == gMapMoveLineServerType::moveLineTypeDigTreasure &&
        march.isHeadingFor(map["x"].integer(), map["y"].integer()))
      return march.statusEndTime();
  return 0;
}

// A treasure that has been there for too long is found by others, unless the player has set out in
// time.
const FeatureEntry<Clockwork> expiry({[](double, double now) {
  marches::advance(now);
  for (int i = maps().size(); i >= 1; --i) {
    Table map = maps()[i].table();
    if (map["endTime"].num() > now) continue;
    if (const double end = endOfMarch(map)) {
      map.set("endTime", end);
    } else {
      useUp(i);
    }
  }
}});

const Rule look(treasureMapCtrl::sendTreasureMapByRange, [](int firstPage, int lastPage) -> Answer {
  if (firstPage < 1 || lastPage < firstPage) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  const double held = module<backpackCtrl>().getItemCount(mapItem());
  if (maps().size() < held) push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY");
  while (maps().size() < held) {
    // The time of each map begins when the time of the previous one has ended.
    const double begin =
        std::max(serviceFunctions::systemTime(), maps()[maps().size()]["endTime"].num());
    Table map{{"quality", Random::whole(1, 5)}, {"endTime", begin + kKept}};
    bury(map);
    map.set("refreshTime", 0);
    maps().push(map);
  }
  Table state = records("treasureMap");
  state.set("known", std::max(state["known"].integer(), std::min(lastPage, maps().size())));
  return {"MESSAGE_ITEM_TREASUREMAP_INFO_BACK"};
});

const Rule moveIt(treasureMapCtrl::sendRefresh, [](int page) -> Answer {
  const auto map = module<treasureMapCtrl>().getTreasureMapDataByIndex(page);
  if (!map || !map->isEndCD() || map->isMarch()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  bury(maps()[page].table());
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY");
  return {"MESSAGE_ITEM_TREASUREMAP_REFRESH_BACK"};
});

}  // namespace

Table digTreasure(CityTile tile) {
  for (int i = 1; i <= maps().size(); ++i) {
    const Value map = maps()[i];
    if (map["x"] != tile.x || map["y"] != tile.y) continue;
    const double stars = map["quality"].num();
    useUp(i);
    const Table found = Table::list({Table{{"id", gIDDef::GOLD}, {"num", 20 * stars}},
                                     Table{{"id", gIDDef::FOOD}, {"num", 20000 * stars}},
                                     Table{{"id", gIDDef::WOOD}, {"num", 20000 * stars}}});
    return found;
  }
  return {};
}
