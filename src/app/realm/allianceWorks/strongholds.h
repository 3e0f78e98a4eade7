// The strongholds' wars, and what they give the alliance that holds them.
#pragma once

#include "app/constdef/tile.h"

// Advances the wars to the server time `now`.
void advanceStrongholds(double now);

// Updates what the land and the strongholds of the player's alliance give to its members. Call when
// a stronghold's holder has changed.
void countLand();
// Whether the tile is on the land of the player's alliance, as drawn on the map.
bool isOnLand(CityTile tile);
