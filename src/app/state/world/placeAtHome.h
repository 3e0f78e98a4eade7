// Where the player's city stands in his kingdom, also while he fights on a battlefield.
#pragma once

#include "app/constdef/tile.h"

CityTile placeAtHome();
