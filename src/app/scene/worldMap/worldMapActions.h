// What the player can do with a thing on the map.
#pragma once

#include <optional>
#include <vector>

#include "app/scene/worldMap/mapThing.h"
#include "app/state/world/marchQueue.h"

struct MapAction {
  const char* name;  // its text is "map_action_<name>", its picture "btn_<icon>.png"
  const char* icon;
  void (*run)(const MapThing& thing);
};
std::vector<MapAction> actionsFor(const MapThing& thing);

// Whether the player may build anything for his alliance, and the way to that from open land.
bool mayBuild();
void buildAt(int x, int y);

// The player's army that works or stands there.
std::optional<MarchQueue> ownArmyAt(const MapThing& thing);

// Answers to what actions asked the server for; they open its screens.
void hearLord(const Table& message);      // MESSAGE_LORDINFO_BY_UID
void hearBuilding(const Table& message);  // MESSAGE_SERVER_WORLD_MAP_REQUEST_OBJECT_INFO
