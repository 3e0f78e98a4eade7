// What strongholds give the alliance that holds them.
#pragma once

// Their bonuses are those of the land, as long as the player's alliance holds them. For whoever has
// changed who does.
void countStrongholds();
