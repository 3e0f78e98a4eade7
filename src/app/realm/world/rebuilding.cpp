// Rebuilds other alliances' buildings some days after they were brought down: at the same place, or
// as near as there is room.

#include <optional>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/world/freeGround.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/world/worldMapDefine.h"

namespace {

std::optional<CityTile> groundFor(const Table& building) {
  const int size = worldMapDefine::getAllianceBuildInfo(building["bid"])["size"].integer(1);
  const CityTile before{building["x"].integer(), building["y"].integer()};
  if (freeGround::isFree(before, size, module<realmMap>().objects())) return before;
  return freeGround::near(before, size);
}

// Puts a fallen building back on the map. Buildings of an alliance that the player has left are
// kept with all their values. If the player is back in that alliance, its officers choose a place
// themselves.
void raise(const Table& fallen, CityTile ground) {
  const Table pos{{"x", ground.x}, {"y", ground.y}};
  if (const Value object = fallen["object"]; object.isTable()) {
    object.table().merge(pos);
    records("mapObjects")["objects"].table().push(object);
    return;
  }
  const Table estate = records("alliances")["estates"].table().byId(fallen["aid"]).table();
  for (TerritoryBuilding building : List<TerritoryBuilding>(estate["buildings"]["buildings"])) {
    if (building.isPlaced() || building.id() != fallen["id"]) continue;
    building.table.set("pos", pos);
    building.currentHP(building.HPMax());
    building.begin(gAllianceBuildingWorldState::complete, 0);
  }
}

const FeatureEntry<Clockwork> rebuilding({[](double, double now) {
  constexpr double kHour = 3600;
  Table all = records("mapObjects")["fallen"].table();
  for (int i = all.size(); i > 0; --i) {
    Table fallen = all[i].table();
    if (fallen["back"].num() > now) continue;
    const auto ground = groundFor(fallen);
    if (!ground) {  // there may be room later
      fallen.set("back", now + kHour);
      continue;
    }
    all.remove(i);
    raise(fallen, *ground);
    module<realmMap>().load();
    push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY");
  }
}});

}  // namespace
