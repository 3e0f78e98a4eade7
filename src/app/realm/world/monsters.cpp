#include "app/realm/world/monsters.h"

#include <algorithm>
#include <cstdlib>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/world/freeGround.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/mapObjectSize.h"
#include "app/state/world/realmMap.h"

namespace {

constexpr const char *kAttacks = "bossAttacks", *kKills = "bossKills";

void removeFrom(const char* list, int x, int y, Key placeX, Key placeY) {
  Table objects = records("mapObjects")[list].table();
  for (int i = objects.size(); i > 0; --i)
    if (objects[i][placeX] == x && objects[i][placeY] == y) objects.remove(i);
}

const FeatureEntry<Clockwork> newDay({[](double before, double now) {
  if (serviceFunctions::isSameDayByServerTimeZone(before, now)) return;
  records("kingdomMap").merge({{kAttacks, Table()}, {kKills, Table()}});
}});

// Returns a place for the next monster, out of sight if possible. Otherwise a player who looks at
// the fallen monster might think that it is still alive.
CityTile elsewhere(const MapObject& fallen) {
  constexpr int kFarthest = 12, kSeen = 6, kTries = 20;
  const CityTile place{fallen.x(), fallen.y()};
  CityTile found = place;
  for (int i = 0; i < kTries; ++i) {
    found = freeGround::near(place, sizeOf(fallen), kFarthest).value_or(found);
    if (std::max(std::abs(found.x - place.x), std::abs(found.y - place.y)) > kSeen) break;
  }
  return found;
}

}  // namespace

void monsters::defeat(int x, int y) {
  realmMap& map = module<realmMap>();
  const auto fallen = map.at(x, y);
  if (!fallen) return;
  const auto [newX, newY] = elsewhere(*fallen);
  removeFrom("objects", x, y, "x", "y");
  removeFrom("scattered", x, y, 1, 2);
  removeFrom("aroundNewLord", x, y, 1, 2);
  records("mapObjects")["scattered"].table().push(Table::list(
      {newX, newY, fallen->objType(), fallen->subMapType(), fallen->objId(), fallen->lv()}));
  map.load();
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE");
}

bool monsters::countBossFight(long long objId, bool isWon) {
  const activityShowCtrl& bosses = module<activityShowCtrl>();
  const auto before = [objId](const char* fights) {
    return records("kingdomMap")[fights].table().byId(objId).num();
  };
  const bool isRewarded = before(kAttacks) < bosses.getBossMaxAttackNum(objId) &&
                          before(kKills) < bosses.getBossMaxKillNum(objId);
  const auto count = [&](const char* fights) {
    Table counts = records("kingdomMap")[fights].table();
    counts.setById(objId, before(fights) + 1);
    records("kingdomMap").set(fights, counts);
  };
  count(kAttacks);
  if (isWon) count(kKills);
  return isRewarded;
}
