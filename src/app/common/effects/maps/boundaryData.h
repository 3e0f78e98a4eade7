// The band along the border of an area, for drawing.
#pragma once

#include <vector>

#include "engine/base/geometry.h"

// Two points across the band: the inner one on the border, the outer one to the right of the
// border's direction.
struct BandPair {
  Point inner, outer;
  friend bool operator==(const BandPair&, const BandPair&) = default;
};

// The band along a closed border, with rounded corners and a slightly uneven course. It lies
// outside a border that runs counter-clockwise. Sets coordinates close to 0 to 0. Repeated points
// are ignored; if fewer than three points remain, there is no band.
std::vector<BandPair> VornDConvertBoundaryData(std::vector<Point>& posArray, double boundaryHeight);
