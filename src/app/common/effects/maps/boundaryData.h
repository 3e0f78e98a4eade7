// The band along the border of an area, for drawing.
#pragma once

#include <vector>

#include "engine/base/geometry.h"

// Across the band: the inner point lies on the border, the outer one to the right of the way.
struct BandPair {
  Point inner, outer;
  friend bool operator==(const BandPair&, const BandPair&) = default;
};

// The band along a closed border, its corners rounded and its course a little uneven. Runs against
// the clock to have the band outside. Coordinates that are as good as 0 become 0. Points that lie
// on the one before them don't count; without three others there is no band.
std::vector<BandPair> VornDConvertBoundaryData(std::vector<Point>& posArray, double boundaryHeight);
