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

// Whether the player may build anything for their alliance. `buildAt` lets them choose a building
// for a tile.
bool mayBuild();
void buildAt(int x, int y);

// The player's army that works at the thing or is stationed there.
std::optional<MarchQueue> ownArmyAt(const MapThing& thing);

// Handle the server's answers to what an action requested, by opening the screen for it.
void hearLord(const Table& message);      // MESSAGE_LORDINFO_BY_UID
void hearBuilding(const Table& message);  // MESSAGE_SERVER_WORLD_MAP_REQUEST_OBJECT_INFO
