// Where the kingdoms lie: on a square grid around kingdom 1, numbered outwards along a clockwise
// spiral.
#pragma once

#include <array>

#include "engine/base/geometry.h"

namespace kingdomPointDefine {

inline constexpr int CIRCLE = 10;  // rings around kingdom 1

// The kingdom at a point of the grid.
int getKidBgPos(int x, int y);
// The kingdom's point on the grid; (10000, 10000) for a kingdom that isn't there.
Point getKingdomPointWithID(int kingdomID);
// Like `getKidBgPos`, but 0 for a point off the grid.
int getKingdomIDWithPoint(Point point);
// 3 if the two kingdoms are in the same column, 1 if they are in the same row, otherwise 0.
int getDir(int kid1, int kid2);
// The kingdoms above, below, left and right; 0 where there is none.
std::array<int, 4> getNeighbourKingdoms(int kingdomID);

}  // namespace kingdomPointDefine
