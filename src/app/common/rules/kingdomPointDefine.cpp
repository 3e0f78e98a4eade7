/*
 * Numbers the points of a square grid in rings around the centre, which is kingdom 1.
 * `getKidBgPos` computes the number of a point; the way back uses a table filled from that same
 * function, so the two directions agree. Unknown kingdoms map to a point off the grid, and points
 * off the grid map to 0.
 */
#include "app/common/rules/kingdomPointDefine.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace {

using kingdomPointDefine::CIRCLE;
constexpr int kWidth = 2 * CIRCLE + 1;
constexpr int kKingdoms = kWidth * kWidth;
// Must stay more than one step outside the grid, so that the neighbours of an unknown kingdom come
// out as 0.
constexpr Point kNowhere{10000, 10000};

std::array<Point, kKingdoms + 1> pointsByKingdom() {
  std::array<Point, kKingdoms + 1> points;
  points[0] = kNowhere;
  for (int x = -CIRCLE; x <= CIRCLE; ++x)
    for (int y = -CIRCLE; y <= CIRCLE; ++y)
      points[kingdomPointDefine::getKidBgPos(x, y)] = {double(x), double(y)};
  return points;
}

}  // namespace

// Expects a point on the grid. A ring ends at the square of its width: ring 1 holds 2 to 9,
// starting with 2 at (0, 1), then 3 at (1, 1), 5 at (1, -1), 7 at (-1, -1) and 9 at (-1, 1).
int kingdomPointDefine::getKidBgPos(int x, int y) {
  int ring = std::max(std::abs(x), std::abs(y));
  int last = (2 * ring + 1) * (2 * ring + 1);
  if (y == -ring) return last + 3 * y - x;
  // Check the left column before the top row: the corner they share has the ring's last number.
  if (x == -ring) return last + x + y;
  if (x == ring) return last - 5 * x - y;
  return last - 7 * y + x;
}

Point kingdomPointDefine::getKingdomPointWithID(int kingdomID) {
  // Filled once, on the first call. Entry 0 is no kingdom.
  static const auto kingdomArray = pointsByKingdom();
  return kingdomID >= 1 && kingdomID <= kKingdoms ? kingdomArray[kingdomID] : kNowhere;
}

int kingdomPointDefine::getKingdomIDWithPoint(Point point) {
  // Points between grid points are refused, not rounded: (0.5, 0) gives 0. The range check also
  // keeps the casts to int within bounds.
  bool isOnGrid = std::fabs(point.x) <= CIRCLE && std::fabs(point.y) <= CIRCLE &&
                  point.x == std::floor(point.x) && point.y == std::floor(point.y);
  return isOnGrid ? getKidBgPos(int(point.x), int(point.y)) : 0;
}

int kingdomPointDefine::getDir(int kid1, int kid2) {
  Point a = getKingdomPointWithID(kid1), b = getKingdomPointWithID(kid2);
  if (a == kNowhere || b == kNowhere) return 0;
  // Gives 3 for a shared column, 1 for a shared row and 0 otherwise. A kingdom compared with
  // itself gives 3, as the column is checked first.
  return a.x == b.x ? 3 : a.y == b.y ? 1 : 0;
}

// The order is y + 1, y - 1, x - 1, x + 1, with 0 for a neighbour beyond the edge. Kingdom 1 has
// 2, 6, 8 and 4.
std::array<int, 4> kingdomPointDefine::getNeighbourKingdoms(int kingdomID) {
  Point p = getKingdomPointWithID(kingdomID);
  return {getKingdomIDWithPoint(p + Point{0, 1}), getKingdomIDWithPoint(p + Point{0, -1}),
          getKingdomIDWithPoint(p + Point{-1, 0}), getKingdomIDWithPoint(p + Point{1, 0})};
}
