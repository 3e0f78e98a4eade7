// The strongholds' wars, and what they give the alliance that holds them.
#pragma once

// Until that server time.
void advanceStrongholds(double now);

// What the land and the strongholds of the player's alliance give to its members. For whoever has
// changed who holds them.
void countLand();
