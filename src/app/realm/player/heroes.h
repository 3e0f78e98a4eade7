// Heroes who join the player and grow with the castle.
#pragma once

namespace heroes {

// Adds the heroes who have waited for that level of the castle, and raises the levels and stars of
// the others.
void follow(int castleLv);

}  // namespace heroes
