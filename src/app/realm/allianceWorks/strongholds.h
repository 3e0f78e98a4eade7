// The strongholds' wars, and what they give the alliance that holds them.
#pragma once

// Advances the wars to the server time `now`.
void advanceStrongholds(double now);

// Updates what the land and the strongholds of the player's alliance give to its members. Call when
// their holder has changed.
void countLand();
