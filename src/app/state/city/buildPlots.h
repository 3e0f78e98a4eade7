// The free places of the city on which the player may build.
#pragma once

#include <vector>

#include "engine/base/record.h"

struct BuildPlot : Record {
  RECORD(BuildPlot)
  FIELD(int, index)  // the slot of what will stand there
  FIELD(double, x)   // in tiles
  FIELD(double, y)
};

namespace buildPlots {

std::vector<BuildPlot> free();
// The first one, for who hasn't chosen; 0 when all are taken.
int first();

}  // namespace buildPlots
