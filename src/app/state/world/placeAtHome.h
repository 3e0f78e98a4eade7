// The position of the player's city in the home kingdom, even while the player fights on a
// battlefield.
#pragma once

#include "app/constdef/tile.h"

CityTile placeAtHome();
