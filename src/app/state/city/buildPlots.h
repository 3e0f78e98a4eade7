// The free places of the city on which the player may build.
#pragma once

#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/record.h"

struct BuildPlot : Record {
  RECORD(BuildPlot)
  FIELD(int, index)  // the slot of a building placed there
  FIELD(double, x)   // in tiles
  FIELD(double, y)
};

namespace buildPlots {

std::vector<BuildPlot> free();
// Limits a tile from a saved game to the second edition's city, as a damaged game may contain any
// position.
Point tile(double x, double y);
// The index of the first free place, for a player who hasn't chosen one; 0 when all are taken.
int first();
// The `iid` that the next building of a kind gets.
int nextIid(int bid);
// The `kind` with which `queueCtrl::countEnded` counts the jobs at one building, whichever builder
// does them. Differs from every gQueueTypeDef.
int workOn(int bid, int iid);

}  // namespace buildPlots
