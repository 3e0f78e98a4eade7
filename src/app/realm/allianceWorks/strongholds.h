// The strongholds' wars, and what they give the alliance that holds them.
#pragma once

// Until that server time.
void advanceStrongholds(double now);

// Their bonuses are those of the land, as long as the player's alliance holds them. For whoever has
// changed who does.
void countStrongholds();
