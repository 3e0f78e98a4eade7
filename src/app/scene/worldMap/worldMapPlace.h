// Where the tiles of a kingdom lie on the world map's plane: x runs to the lower right, y to the
// lower left.
#pragma once

#include <cmath>

#include "app/state/city/cityBase.h"
#include "engine/base/geometry.h"

namespace worldMapPlace {

inline constexpr double kHalfWidth = 48, kHalfHeight = 24;  // half the size of a tile, in points

// The point of the plane at the middle of tile (x, y). Fractions give the points in between.
inline Point of(double x, double y) { return {(x - y) * kHalfWidth, -(x + y) * kHalfHeight}; }

inline Point tileAt(Point inMap) {
  double across = inMap.x / kHalfWidth, down = -inMap.y / kHalfHeight;
  return {(down + across) / 2, (down - across) / 2};
}

// The middle of a thing of `size` x `size` tiles, whose record holds the tile farthest from the
// viewer.
inline Point middleOf(int x, int y, int size) {
  double half = (size - 1) / 2.0;
  return of(x + half, y + half);
}

}  // namespace worldMapPlace
