// How a building of the alliance gets from its cell onto the world map.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/facade/world/navigation.h"

namespace alliancePlacing {

// The tile from which the player opened the buildings' screen on the map, for as long as that is
// open.
struct Param {
  std::optional<CityTile> buildMovePos;
};
Param& getParam();

// Where the map opens for a new building: that tile, else what the map shows of the own kingdom,
// else the leader's city. Nothing when none is known.
std::optional<CityTile> startTile();

// "Build {name}?", as markup.
std::string question(const std::string& buildName);
// Asks whether to spend that on the building: {itemid, count} each. `build` runs when the player
// has confirmed it.
void askCost(const std::string& buildName, const Table& cost, Fn<void()> build);
// The same for the `order`-th building of that kind.
void askCost(int bid, const Value& order, Fn<void()> build);

// Opens the map to place a building there, or to look at one; either closes all screens.
void place(CityTile start, int layInstance, const Table& layInstanceData, double toScale = 0);
void lookAt(SiteId bid, CityTile pos);

}  // namespace alliancePlacing
