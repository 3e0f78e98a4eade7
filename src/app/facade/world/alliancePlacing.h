// Lets the player place an alliance's building on the world map, after choosing it from a list.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/facade/world/navigation.h"

namespace alliancePlacing {

// The tile on the map from which the player opened the list of buildings, for as long as that list
// is open.
struct Param {
  std::optional<CityTile> buildMovePos;
};
Param& getParam();

// Where the map opens for a new building: at `buildMovePos`, else at the part of the player's
// kingdom that the map shows, else at the leader's city. Nothing if none of these is known.
std::optional<CityTile> startTile();

// "Build {name}?", as markup.
std::string question(const std::string& buildName);
// Asks the player to confirm the cost of the building, a list of {itemid, count}, and runs `build`
// once they have.
void askCost(const std::string& buildName, const Table& cost, Fn<void()> build);
// Asks the player to confirm the cost of the `order`-th building of that kind.
void askCost(int bid, const Value& order, Fn<void()> build);

// These functions close all screens and open the map, to place a building there or to look at one.
void place(CityTile start, int layInstance, const Table& layInstanceData, double toScale = 0);
void showOnMap(CityTile pos);
// Shows the building on the map, and reports the tap for the analytics.
void lookAt(SiteId bid, CityTile pos);

}  // namespace alliancePlacing
