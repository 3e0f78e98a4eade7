// The free places of the city on which the player may build.
#pragma once

#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/record.h"

struct BuildPlot : Record {
  RECORD(BuildPlot)
  FIELD(int, index)  // the slot of what will stand there
  FIELD(double, x)   // in tiles
  FIELD(double, y)
};

namespace buildPlots {

std::vector<BuildPlot> free();
// The tile of the second edition's city that a saved game tells, or the nearest one: a damaged game
// may tell any.
Point tile(double x, double y);
// The first one, for who hasn't chosen; 0 when all are taken.
int first();
// The `iid` that the next building of a kind gets.
int nextIid(int bid);
// The kind of work that goes on at one building, whoever builds; its number is no queue's.
int workOn(int bid, int iid);

}  // namespace buildPlots
